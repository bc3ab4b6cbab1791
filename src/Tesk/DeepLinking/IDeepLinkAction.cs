namespace Tesk.DeepLinking;

/// <summary>What a link does. It gets everything that the link says.</summary>
public interface IDeepLinkAction
{
    Task Execute(IReadOnlyDictionary<string, string> data);
}

/// <summary>An action that code provides while the game runs.</summary>
public interface IDynamicDeepLinkAction : IDeepLinkAction
{
    bool RemoveAfterExecution { get; }
}

/// <summary>The method that runs when a link comes. It gets everything that the link says.</summary>
public delegate Task DeepLinkTaskDelegate(IReadOnlyDictionary<string, string> data);

/// <summary>Runs a method of the code when its link comes, once or each time.</summary>
public sealed class DynamicDeepLinkAction(bool removeAfterExecution, DeepLinkTaskDelegate task) : IDynamicDeepLinkAction
{
    public bool RemoveAfterExecution => removeAfterExecution;

    public Task Execute(IReadOnlyDictionary<string, string> data) => task(data);
}

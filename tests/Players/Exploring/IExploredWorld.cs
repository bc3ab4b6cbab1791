namespace Players.Exploring;

/// <summary>A world in which events can happen in any order. Each sequence of events starts in a new one.</summary>
public interface IExploredWorld : IDisposable
{
    /// <summary>What can happen next. The names are those in the printed sequences, without commas.</summary>
    IEnumerable<string> Events { get; }

    /// <summary>Events that let everything come to rest and check what must hold then. Each is played after every sequence.</summary>
    IEnumerable<string> Endings { get; }

    /// <summary>Of worlds with equal states, only the first one is explored further. So the state contains all that affects what follows.</summary>
    string State { get; }

    /// <summary>Throws a <see cref="BrokenRuleException"/> if something is wrong afterwards.</summary>
    void Play(string name);
}

/// <param name="rule">What players can rely on.</param>
/// <param name="details">What happened instead.</param>
public sealed class BrokenRuleException(string rule, string details) : Exception(details)
{
    public string Rule => rule;

    public static string GetRule(Exception exception) =>
        exception is BrokenRuleException broken ? broken.Rule : $"Nothing throws a {exception.GetType().Name}";
}

namespace Tesk.Utils.VisualPresets;

/// <summary>A small table from visual ids to values of one kind.</summary>
public interface IVisualPreset : IComparable<IVisualPreset>
{
    /// <summary>The place in a bundle.</summary>
    int SortOrder { get; }

    int ElementsCount { get; }

    void ClearElements();

    IVisualPreset GetCopy();

    /// <summary>False for an id or a value of another kind.</summary>
    bool TrySet(ABaseVisualID visualID, object? value);

    bool TryGetValueByUniqueID(string uniqueID, out object? value);
}

/// <summary>One that can be asked by the ids of its kind.</summary>
public interface IVisualPreset<in TVisualID> : IVisualPreset where TVisualID : ABaseVisualID
{
    bool TryGet(TVisualID? visualID, out object? value);
}

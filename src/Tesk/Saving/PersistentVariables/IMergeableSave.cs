namespace Tesk.Saving;

/// <summary>A save that belongs to the player, whichever of their games they continue. Copies are merged instead of replacing each other.</summary>
public interface IMergeableSave
{
    string SaveID { get; }

    /// <summary>Returns everything that other copies need to know.</summary>
    string GetText();

    /// <summary>Adds what another copy contains. If its text can't be read, nothing changes.</summary>
    /// <returns>Whether any of it was new.</returns>
    bool Merge(string text);
}

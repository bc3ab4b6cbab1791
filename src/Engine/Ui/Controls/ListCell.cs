using Engine.Objects;

namespace Engine.Ui.Controls;

/// <summary>One row of a <see cref="RecyclingList"/>. It shows one entry after another while the player scrolls.</summary>
public class ListCell : Component
{
    /// <summary>The entry that it shows; -1 while it waits.</summary>
    public int Index { get; internal set; } = -1;

    internal ITemplate? Template { get; set; }

    /// <summary>Shows the same entry again after its data changed.</summary>
    public virtual void Refresh()
    {
    }
}

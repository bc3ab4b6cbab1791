using Engine.Objects;
using Tesk.View;

namespace Tesk.CustomUI.AtomicUI;

/// <summary>Hands an object to its children; each shows the part of it that it knows.</summary>
public sealed class ParentAtomicDisplay : AViewBehaviour, IAtomicDisplay
{
    public List<Component?> _ChildDisplays = [];

    public bool CanDisplay(object? target) => true;

    public void DisplayObject(object? target)
    {
        foreach (var child in _ChildDisplays)
        {
            if (child.OrNull() is IAtomicDisplay display)
                display.DisplayObject(target);
        }
    }
}

using Tesk.Utils.VisualPresets;

namespace Tesk.CustomUI.AtomicUI;

/// <summary>Shows what it understands of any object.</summary>
public interface IAtomicDisplay
{
    bool CanDisplay(object? target);

    void DisplayObject(object? target);
}

/// <summary>Can also be given a look by itself, without the object that has it.</summary>
public interface IAtomicDisplay<in TPreset> : IAtomicDisplay where TPreset : IVisualPreset
{
    void DisplayTargetPreset(TPreset preset);
}

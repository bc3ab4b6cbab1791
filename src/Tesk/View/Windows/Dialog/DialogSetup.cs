using Engine.Assets;
using Tesk.Utils.VisualPresets;

namespace Tesk.View.Windows.Dialog;

/// <summary>What a button of a dialog stands for.</summary>
public interface IDialogResult
{
    object Value { get; }
}

/// <summary>An answer that is yes or no.</summary>
public sealed class BoolDialogResult : IDialogResult
{
    public bool _Value;

    public object Value => _Value;
}

/// <summary>An answer by number, for dialogs with more than two choices.</summary>
public sealed class IntDialogResult : IDialogResult
{
    public int _Value;

    public object Value => _Value;
}

/// <summary>How one button of a dialog looks, and what the dialog returns when it is pressed.</summary>
public sealed class DialogButtonPreset
{
    public VisualPresetBundle? _Visual;
    public IDialogResult? _Result;

    public VisualPresetBundle? Visual => _Visual;

    public object? Result => _Result?.Value;
}

/// <summary>The looks of a dialog and the buttons that it offers.</summary>
public interface IDialogSetup
{
    VisualPresetBundle? Visual { get; }

    IReadOnlyList<DialogButtonPreset> ButtonPresets { get; }
}

/// <summary>A dialog as designed; it closes as soon as it is answered.</summary>
public sealed class DialogSetup : DataAsset, IDialogSetup
{
    public VisualPresetBundle? _Visual;
    public List<DialogButtonPreset> _ButtonPresets = [];

    public VisualPresetBundle? Visual => _Visual;

    public IReadOnlyList<DialogButtonPreset> ButtonPresets => _ButtonPresets;
}

/// <summary>A dialog that does something with the answer before it closes.</summary>
public sealed record ComplexDialogSetup(DialogSetup BaseSetup, Func<object?, Task>? DelayedCloseAction) : IDialogSetup
{
    public VisualPresetBundle? Visual => BaseSetup.Visual;

    public IReadOnlyList<DialogButtonPreset> ButtonPresets => BaseSetup.ButtonPresets;
}

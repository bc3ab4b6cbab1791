using System.Numerics;
using Engine.Ui;
using Engine.Ui.Controls;

namespace Tesk.StateControls.Presets;

/// <summary>Makes everything below a canvas group more or less transparent.</summary>
public sealed class CanvasGroupAlphaPreset : AStateValuePreset<CanvasGroup, float>
{
    protected override void ApplyTo(CanvasGroup target) => target.Alpha = PresetState;
}

/// <summary>Has a canvas group catch the pointer, or let it through to what lies behind.</summary>
public sealed class CanvasGroupBlockRaycastPreset : AStateValuePreset<CanvasGroup, bool>
{
    protected override void ApplyTo(CanvasGroup target) => target.BlocksPointer = PresetState;
}

/// <summary>Locks all buttons and other controls below a canvas group at once, or frees them.</summary>
public sealed class CanvasGroupInteractablePreset : AStateValuePreset<CanvasGroup, bool>
{
    protected override void ApplyTo(CanvasGroup target) => target.Interactable = PresetState;
}

/// <summary>Moves a canvas in front of others or behind them.</summary>
public sealed class CanvasOrderInLayerPreset : AStateValuePreset<Canvas, int>
{
    protected override void ApplyTo(Canvas target) => target.SortOrder = PresetState;
}

/// <summary>Changes how many canvas units fit into every window: the more, the smaller all on the canvas looks.</summary>
public sealed class CanvasScalerReferenceResolutionPreset : AStateValuePreset<Canvas, Vector2>
{
    protected override void ApplyTo(Canvas target) => target.ReferenceSize = PresetState;
}

/// <summary>Locks one button or other control, or frees it.</summary>
public sealed class SelectableInteractablePreset : AStateValuePreset<ASelectable, bool>
{
    protected override void ApplyTo(ASelectable target) => target.Interactable = PresetState;
}

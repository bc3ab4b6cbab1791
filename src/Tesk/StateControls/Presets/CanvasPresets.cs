using System.Numerics;
using Engine.Ui;
using Engine.Ui.Controls;

namespace Tesk.StateControls.Presets;

public sealed class CanvasGroupAlphaPreset : AStateValuePreset<CanvasGroup, float>
{
    protected override void ApplyTo(CanvasGroup target) => target.Alpha = PresetState;
}

public sealed class CanvasGroupBlockRaycastPreset : AStateValuePreset<CanvasGroup, bool>
{
    protected override void ApplyTo(CanvasGroup target) => target.BlocksPointer = PresetState;
}

public sealed class CanvasGroupInteractablePreset : AStateValuePreset<CanvasGroup, bool>
{
    protected override void ApplyTo(CanvasGroup target) => target.Interactable = PresetState;
}

public sealed class CanvasOrderInLayerPreset : AStateValuePreset<Canvas, int>
{
    protected override void ApplyTo(Canvas target) => target.SortOrder = PresetState;
}

public sealed class CanvasScalerReferenceResolutionPreset : AStateValuePreset<Canvas, Vector2>
{
    protected override void ApplyTo(Canvas target) => target.ReferenceSize = PresetState;
}

public sealed class SelectableInteractablePreset : AStateValuePreset<ASelectable, bool>
{
    protected override void ApplyTo(ASelectable target) => target.Interactable = PresetState;
}

using System.Numerics;
using Engine.Ui.Layout;

namespace Tesk.StateControls.Presets;

public sealed class LayoutElementMinHeightPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.MinHeight = PresetState;
}

public sealed class LayoutElementMinWidthPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.MinWidth = PresetState;
}

public sealed class LayoutElementPreferredHeightPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.PreferredHeight = PresetState;
}

public sealed class LayoutElementPreferredWidthPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.PreferredWidth = PresetState;
}

public sealed class LayoutElementFlexibleHeightPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.FlexibleHeight = PresetState;
}

public sealed class LayoutElementFlexibleWidthPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.FlexibleWidth = PresetState;
}

public sealed class LayoutElementIgnorePreset : AStateValuePreset<LayoutElement, bool>
{
    protected override void ApplyTo(LayoutElement target) => target.IgnoresLayout = PresetState;
}

public sealed class LayoutGroupChildAlignmentPreset : AStateValuePreset<ALayoutGroup, ChildAlignment>
{
    protected override void ApplyTo(ALayoutGroup target) => target.Alignment = PresetState;
}

public sealed class LayoutGroupReverseArrangementPreset : AStateValuePreset<ALayoutGroup, bool>
{
    protected override void ApplyTo(ALayoutGroup target) => target.IsReversed = PresetState;
}

public sealed class FlowLayoutGroupSpacingPreset : AStateValuePreset<FlowLayout, Vector2>
{
    protected override void ApplyTo(FlowLayout target) => target.Spacing = PresetState;
}

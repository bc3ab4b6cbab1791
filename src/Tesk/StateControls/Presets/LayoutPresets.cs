using System.Numerics;
using Engine.Ui.Layout;

namespace Tesk.StateControls.Presets;

/// <summary>Sets the height that an element keeps when its layout runs short of room.</summary>
public sealed class LayoutElementMinHeightPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.MinHeight = PresetState;
}

/// <summary>Sets the width that an element keeps when its layout runs short of room.</summary>
public sealed class LayoutElementMinWidthPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.MinWidth = PresetState;
}

/// <summary>Sets the height that an element gets where there is room enough.</summary>
public sealed class LayoutElementPreferredHeightPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.PreferredHeight = PresetState;
}

/// <summary>Sets the width that an element gets where there is room enough.</summary>
public sealed class LayoutElementPreferredWidthPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.PreferredWidth = PresetState;
}

/// <summary>Sets an element's share of the height that its layout has left over.</summary>
public sealed class LayoutElementFlexibleHeightPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.FlexibleHeight = PresetState;
}

/// <summary>Sets an element's share of the width that its layout has left over.</summary>
public sealed class LayoutElementFlexibleWidthPreset : AStateValuePreset<LayoutElement, float>
{
    protected override void ApplyTo(LayoutElement target) => target.FlexibleWidth = PresetState;
}

/// <summary>Has a layout pass an element over, which then stays where it is, or place it again.</summary>
public sealed class LayoutElementIgnorePreset : AStateValuePreset<LayoutElement, bool>
{
    protected override void ApplyTo(LayoutElement target) => target.IgnoresLayout = PresetState;
}

/// <summary>Decides whether an element's sizes hold or those that its other components ask for.</summary>
public sealed class LayoutElementPriorityPreset : AStateValuePreset<LayoutElement, int>
{
    protected override void ApplyTo(LayoutElement target) => target.LayoutPriority = PresetState;
}

/// <summary>Chooses the side to which a layout moves its children when they leave room.</summary>
public sealed class LayoutGroupChildAlignmentPreset : AStateValuePreset<ALayoutGroup, ChildAlignment>
{
    protected override void ApplyTo(ALayoutGroup target) => target.Alignment = PresetState;
}

/// <summary>Has a layout begin with its last child, or with its first again.</summary>
public sealed class LayoutGroupReverseArrangementPreset : AStateValuePreset<ALayoutGroup, bool>
{
    protected override void ApplyTo(ALayoutGroup target) => target.IsReversed = PresetState;
}

/// <summary>Sets the gaps between the children of a row and between the rows.</summary>
public sealed class FlowLayoutGroupSpacingPreset : AStateValuePreset<FlowLayout, Vector2>
{
    protected override void ApplyTo(FlowLayout target) => target.Spacing = PresetState;
}

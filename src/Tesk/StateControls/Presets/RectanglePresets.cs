using System.Numerics;
using Engine.Objects;
using Tesk.DataStructures;

namespace Tesk.StateControls.Presets;

public sealed class RectTransformAnchoredPositionPreset : AStateValuePreset<RectTransform, Vector2>
{
    protected override void ApplyTo(RectTransform target) => target.AnchoredPosition = PresetState;
}

public sealed class RectTransformSizeDeltaPreset : AStateValuePreset<RectTransform, Vector2>
{
    protected override void ApplyTo(RectTransform target) => target.SizeDelta = PresetState;
}

public sealed class RectTransformSizeDeltaWidthPreset : AStateValuePreset<RectTransform, float>
{
    protected override void ApplyTo(RectTransform target) => target.SizeDelta = target.SizeDelta with { X = PresetState };
}

public sealed class RectTransformSizeDeltaHeightPreset : AStateValuePreset<RectTransform, float>
{
    protected override void ApplyTo(RectTransform target) => target.SizeDelta = target.SizeDelta with { Y = PresetState };
}

public sealed class RectTransformPivotPreset : AStateValuePreset<RectTransform, Vector2>
{
    protected override void ApplyTo(RectTransform target) => target.Pivot = PresetState;
}

/// <summary>Ties a rectangle to other points of its parent.</summary>
public sealed class RectTransformAnchorsPreset : AStateValuePreset<RectTransform, RectTransformAnchorsPreset.Anchors>
{
    protected override void ApplyTo(RectTransform target) => (target.AnchorMin, target.AnchorMax) = (PresetState._Min, PresetState._Max);

    public struct Anchors
    {
        public Vector2 _Min;
        public Vector2 _Max;
    }
}

/// <summary>Distances of the edges from the anchors, each counted inwards.</summary>
public sealed class RectTransformOffsetsPreset : AStateValuePreset<RectTransform, RectTransformOffsetsPreset.Offsets>
{
    protected override void ApplyTo(RectTransform target)
    {
        target.OffsetMin = new Vector2(PresetState._Left, PresetState._Bottom);
        target.OffsetMax = new Vector2(-PresetState._Right, -PresetState._Top);
    }

    public struct Offsets
    {
        public float _Left;
        public float _Right;
        public float _Top;
        public float _Bottom;
    }
}

/// <summary>Takes the whole place of another rectangle.</summary>
public sealed class RectTransformMatchPreset : AStateValuePreset<RectTransform, RectTransform?>
{
    protected override void ApplyTo(RectTransform target)
    {
        if (PresetState is not { } other)
            return;

        target.Pivot = other.Pivot;
        target.AnchorMin = other.AnchorMin;
        target.AnchorMax = other.AnchorMax;
        target.OffsetMin = other.OffsetMin;
        target.OffsetMax = other.OffsetMax;
    }
}

public sealed class RectSnapshotPreset : AStateValuePreset<RectTransform, RectSnapshot?>
{
    protected override void ApplyTo(RectTransform target) => PresetState?.ApplyTo(target);
}

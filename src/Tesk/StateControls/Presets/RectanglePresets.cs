using System.Numerics;
using Engine.Objects;
using Tesk.DataStructures;

namespace Tesk.StateControls.Presets;

/// <summary>Puts a canvas element to a place that is counted from its anchors.</summary>
public sealed class RectTransformAnchoredPositionPreset : AStateValuePreset<RectTransform, Vector2>
{
    protected override void ApplyTo(RectTransform target) => target.AnchoredPosition = PresetState;
}

/// <summary>Resizes a canvas element; for a stretched one the size counts beyond the distance of its anchors.</summary>
public sealed class RectTransformSizeDeltaPreset : AStateValuePreset<RectTransform, Vector2>
{
    protected override void ApplyTo(RectTransform target) => target.SizeDelta = PresetState;
}

/// <summary>Makes a canvas element wider or narrower and keeps its height.</summary>
public sealed class RectTransformSizeDeltaWidthPreset : AStateValuePreset<RectTransform, float>
{
    protected override void ApplyTo(RectTransform target) => target.SizeDelta = target.SizeDelta with { X = PresetState };
}

/// <summary>Makes a canvas element higher or lower and keeps its width.</summary>
public sealed class RectTransformSizeDeltaHeightPreset : AStateValuePreset<RectTransform, float>
{
    protected override void ApplyTo(RectTransform target) => target.SizeDelta = target.SizeDelta with { Y = PresetState };
}

/// <summary>Changes the point that an element's position means and around which it turns.</summary>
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

/// <summary>Puts a canvas element to where a snapshot has it, with its size, rotation and scale.</summary>
public sealed class RectSnapshotPreset : AStateValuePreset<RectTransform, RectSnapshot?>
{
    protected override void ApplyTo(RectTransform target) => PresetState?.ApplyTo(target);
}

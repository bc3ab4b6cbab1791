using Engine.Drawing;

namespace Tesk.StateControls.Presets;

/// <summary>Shows or hides what a renderer draws, while its object stays active.</summary>
public sealed class RendererEnabledPreset : AStateValuePreset<ARenderer, bool>
{
    protected override void ApplyTo(ARenderer target) => target.Enabled = PresetState;
}

/// <summary>Has a renderer draw with one material in place of all that it had.</summary>
public sealed class RendererMaterialPreset : AStateValuePreset<ARenderer, Material?>
{
    protected override void ApplyTo(ARenderer target) => target.SharedMaterial = PresetState;
}

/// <summary>Makes a sprite in the world more or less transparent and keeps its tint.</summary>
public sealed class SpriteRendererAlphaPreset : AStateValuePreset<SpriteRenderer, float>
{
    protected override void ApplyTo(SpriteRenderer target) => target.Color = target.Color.WithAlpha(PresetState);
}

/// <summary>Tints a sprite in the world, transparency included.</summary>
public sealed class SpriteRendererColorPreset : AStateValuePreset<SpriteRenderer, Color>
{
    protected override void ApplyTo(SpriteRenderer target) => target.Color = PresetState;
}

/// <summary>Changes the picture that an object in the world shows.</summary>
public sealed class SpriteRendererSpritePreset : AStateValuePreset<SpriteRenderer, Sprite?>
{
    protected override void ApplyTo(SpriteRenderer target) => target.Image = PresetState;
}

/// <summary>Lets a trail grow behind its object or stops it; what is there already fades as usual.</summary>
public sealed class TrailRendererEmittingPreset : AStateValuePreset<Trail, bool>
{
    protected override void ApplyTo(Trail target) => target.IsEmitting = PresetState;
}

using Engine.Drawing;

namespace Tesk.StateControls.Presets;

public sealed class RendererEnabledPreset : AStateValuePreset<ARenderer, bool>
{
    protected override void ApplyTo(ARenderer target) => target.Enabled = PresetState;
}

public sealed class RendererMaterialPreset : AStateValuePreset<ARenderer, Material?>
{
    protected override void ApplyTo(ARenderer target) => target.SharedMaterial = PresetState;
}

public sealed class SpriteRendererAlphaPreset : AStateValuePreset<SpriteRenderer, float>
{
    protected override void ApplyTo(SpriteRenderer target) => target.Color = target.Color.WithAlpha(PresetState);
}

public sealed class SpriteRendererColorPreset : AStateValuePreset<SpriteRenderer, Color>
{
    protected override void ApplyTo(SpriteRenderer target) => target.Color = PresetState;
}

public sealed class SpriteRendererSpritePreset : AStateValuePreset<SpriteRenderer, Sprite?>
{
    protected override void ApplyTo(SpriteRenderer target) => target.Image = PresetState;
}

public sealed class TrailRendererEmittingPreset : AStateValuePreset<Trail, bool>
{
    protected override void ApplyTo(Trail target) => target.IsEmitting = PresetState;
}

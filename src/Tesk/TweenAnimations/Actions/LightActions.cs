using Engine.Drawing;

namespace Tesk.TweenAnimations.Actions;

/// <summary>Animates the colour of a light.</summary>
public sealed class LightColorTweenAction : AColorTweenAction<Light>
{
    protected override Color Get(Light target) => target.Color;

    protected override void Set(Light target, Color value) => target.Color = value;
}

/// <summary>Animates the colour of a light, blending with other animations.</summary>
public sealed class LightBlendableColorTweenAction : ABlendedColorTweenAction<Light>
{
    protected override Color Get(Light target) => target.Color;

    protected override void Set(Light target, Color value) => target.Color = value;
}

/// <summary>Animates how bright a light is.</summary>
public sealed class LightIntensityTweenAction : AValueTweenAction<Light, float>
{
    protected override float Get(Light target) => target.Intensity;

    protected override void Set(Light target, float value) => target.Intensity = value;
}

/// <summary>Animates how dark the shadows of a light are.</summary>
public sealed class LightShadowStrengthTweenAction : AValueTweenAction<Light, float>
{
    protected override float Get(Light target) => target.ShadowStrength;

    protected override void Set(Light target, float value) => target.ShadowStrength = value;
}

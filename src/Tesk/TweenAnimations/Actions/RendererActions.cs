using System.Numerics;
using Engine.Drawing;
using Engine.Tweening;

namespace Tesk.TweenAnimations.Actions;

/// <summary>Colours a sprite in the world; on a canvas <see cref="ImageColorTweenAction"/> does it.</summary>
public sealed class SpriteRendererColorTweenAction : AColorTweenAction<SpriteRenderer>
{
    protected override Color Get(SpriteRenderer target) => target.Color;

    protected override void Set(SpriteRenderer target, Color value) => target.Color = value;
}

/// <summary>Colours a sprite in the world while other animations colour it too.</summary>
public sealed class SpriteRendererBlendableColorTweenAction : ABlendedColorTweenAction<SpriteRenderer>
{
    protected override Color Get(SpriteRenderer target) => target.Color;

    protected override void Set(SpriteRenderer target, Color value) => target.Color = value;
}

/// <summary>Fades a sprite in the world; on a canvas <see cref="ImageFadeTweenAction"/> does it.</summary>
public sealed class SpriteRendererFadeTweenAction : AValueTweenAction<SpriteRenderer, float>
{
    protected override float Get(SpriteRenderer target) => target.Color.A;

    protected override void Set(SpriteRenderer target, float value) => target.Color = target.Color.WithAlpha(value);
}

/// <summary>Changes for how many seconds a trail stays visible, and so its length.</summary>
public sealed class TrailRendererTimeTweenAction : AValueTweenAction<Trail, float>
{
    protected override float Get(Trail target) => target.Seconds;

    protected override void Set(Trail target, float value) => target.Seconds = value;
}

/// <summary>Changes how wide a trail is at its object and at its old end.</summary>
public sealed class TrailRendererResizeTweenAction : APropertyTweenAction<Trail, Vector2>
{
    public float _ToStartWidth;
    public float _ToEndWidth;

    protected override Vector2 GetEnd(Trail target) => new(_ToStartWidth, _ToEndWidth);

    protected override Vector2 Get(Trail target) => new(target.Width, target.EndWidth);

    protected override void Set(Trail target, Vector2 value) => (target.Width, target.EndWidth) = (value.X, value.Y);
}

/// <summary>Makes a beam wider or thinner, to a width of its own at each end.</summary>
public sealed class LineRendererWidthTweenAction : APropertyTweenAction<Line, Vector2>
{
    public float _StartWidth;
    public float _EndWidth;

    protected override Vector2 GetEnd(Line target) => new(_StartWidth, _EndWidth);

    protected override Vector2 Get(Line target) => new(target.StartWidth, target.EndWidth);

    protected override void Set(Line target, Vector2 value) => (target.StartWidth, target.EndWidth) = (value.X, value.Y);
}

/// <summary>Both ends of a line from one pair of colours to another.</summary>
public sealed class LineRendererColorTweenAction : ATweenObjectAction<Line>
{
    public Color _StartColorA = Color.White;
    public Color _StartColorB = Color.White;
    public Color _EndColorA = Color.White;
    public Color _EndColorB = Color.White;

    protected override Tween GetTween(Line target)
    {
        float share = 0;
        return Tweens.To(() => share, value =>
        {
            share = value;
            target.StartColor = Color.Lerp(_StartColorA, _EndColorA, share);
            target.EndColor = Color.Lerp(_StartColorB, _EndColorB, share);
        }, 1, _Duration);
    }
}

/// <summary>A number of the material, on the renderer alone or for all that share it.</summary>
public sealed class RendererMaterialPropertyTweenAction : AValueTweenAction<ARenderer, float>
{
    public string _PropertyName = "";
    public bool _UseSharedMaterial;

    protected override float Get(ARenderer target) => Find(target).GetFloat(_PropertyName);

    protected override void Set(ARenderer target, float value) => Find(target).Set(_PropertyName, value);

    private Material Find(ARenderer target) => _UseSharedMaterial ? target.SharedMaterial! : target.Material;
}

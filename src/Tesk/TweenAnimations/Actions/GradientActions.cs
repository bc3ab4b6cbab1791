using Engine.Animation;
using Engine.Drawing;
using Engine.Tweening;
using Engine.Ui;
using Tesk.Utils.Helpers;

namespace Tesk.TweenAnimations.Actions;

public sealed class ImageGradientColorTweenAction : ATweenObjectAction<Image>
{
    public Gradient _Gradient = new();

    protected override Tween GetTween(Image target) => Shares.Run(share => target.Color = _Gradient.Evaluate(share), _Duration);
}

public sealed class SpriteRendererGradientColorTweenAction : ATweenObjectAction<SpriteRenderer>
{
    public Gradient _Gradient = new();

    protected override Tween GetTween(SpriteRenderer target) => Shares.Run(share => target.Color = _Gradient.Evaluate(share), _Duration);
}

/// <summary>Shows pictures one after the other.</summary>
public sealed class ImageSpriteSheetTweenAction : ATweenObjectAction<Image>
{
    public List<Sprite?> _Sprites = [];

    protected override Tween? GetTween(Image target) => _Sprites.Count == 0 ? null : Shares.Run(share =>
    {
        int index = MathHelper.PositiveModulo((int)MathF.Round(share * (_Sprites.Count - 1)), _Sprites.Count);
        target.Sprite = _Sprites[index] ?? target.Sprite;
    }, _Duration);
}

internal static class Shares
{
    /// <summary>Calls with 0 to 1 over the time.</summary>
    public static Tween Run(Action<float> show, double seconds)
    {
        float share = 0;
        return Tweens.To(() => share, value => show(share = value), 1, seconds);
    }
}

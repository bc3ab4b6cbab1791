using System.Numerics;
using Engine.Drawing;
using Engine.Ui;
using Engine.Ui.Controls;
using Engine.Ui.Layout;

namespace Tesk.TweenAnimations.Actions;

public sealed class CanvasGroupFadeTweenAction : AValueTweenAction<CanvasGroup, float>
{
    protected override float Get(CanvasGroup target) => target.Alpha;

    protected override void Set(CanvasGroup target, float value) => target.Alpha = value;
}

public sealed class GraphicFadeTweenAction : AValueTweenAction<Graphic, float>
{
    protected override float Get(Graphic target) => target.Color.A;

    protected override void Set(Graphic target, float value) => target.Color = target.Color.WithAlpha(value);
}

public sealed class GraphicColorTweenAction : AColorTweenAction<Graphic>
{
    protected override Color Get(Graphic target) => target.Color;

    protected override void Set(Graphic target, Color value) => target.Color = value;
}

public sealed class GraphicBlendableColorTweenAction : ABlendedColorTweenAction<Graphic>
{
    protected override Color Get(Graphic target) => target.Color;

    protected override void Set(Graphic target, Color value) => target.Color = value;
}

public sealed class ImageFadeTweenAction : AValueTweenAction<Image, float>
{
    protected override float Get(Image target) => target.Color.A;

    protected override void Set(Image target, float value) => target.Color = target.Color.WithAlpha(value);
}

public sealed class ImageColorTweenAction : AColorTweenAction<Image>
{
    protected override Color Get(Image target) => target.Color;

    protected override void Set(Image target, Color value) => target.Color = value;
}

public sealed class ImageBlendableColorTweenAction : ABlendedColorTweenAction<Image>
{
    protected override Color Get(Image target) => target.Color;

    protected override void Set(Image target, Color value) => target.Color = value;
}

public sealed class ImageFillAmountTweenAction : AValueTweenAction<Image, float>
{
    protected override float Get(Image target) => target.FillAmount;

    protected override void Set(Image target, float value) => target.FillAmount = value;
}

public sealed class SliderValueTweenAction : AValueTweenAction<Slider, float>
{
    protected override float Get(Slider target) => target.Value;

    protected override void Set(Slider target, float value) => target.Value = value;
}

public sealed class ScrollRectNormalizedPosTweenAction : AValueTweenAction<ScrollView, Vector2>
{
    protected override Vector2 Get(ScrollView target) => target.NormalizedPosition;

    protected override void Set(ScrollView target, Vector2 value) => target.NormalizedPosition = value;
}

public sealed class ScrollRectHorizontalNormalizedPosTweenAction : AValueTweenAction<ScrollView, float>
{
    protected override float Get(ScrollView target) => target.NormalizedPosition.X;

    protected override void Set(ScrollView target, float value) => target.NormalizedPosition = target.NormalizedPosition with { X = value };
}

public sealed class ScrollRectVerticalNormalizedPosTweenAction : AValueTweenAction<ScrollView, float>
{
    protected override float Get(ScrollView target) => target.NormalizedPosition.Y;

    protected override void Set(ScrollView target, float value) => target.NormalizedPosition = target.NormalizedPosition with { Y = value };
}

public sealed class LayoutElementFlexibleSizeTweenAction : AValueTweenAction<LayoutElement, Vector2>
{
    protected override Vector2 Get(LayoutElement target) => new(target.FlexibleWidth, target.FlexibleHeight);

    protected override void Set(LayoutElement target, Vector2 value) => (target.FlexibleWidth, target.FlexibleHeight) = (value.X, value.Y);
}

public sealed class LayoutElementMinSizeTweenAction : AValueTweenAction<LayoutElement, Vector2>
{
    protected override Vector2 Get(LayoutElement target) => new(target.MinWidth, target.MinHeight);

    protected override void Set(LayoutElement target, Vector2 value) => (target.MinWidth, target.MinHeight) = (value.X, value.Y);
}

public sealed class LayoutElementPreferredSizeTweenAction : AValueTweenAction<LayoutElement, Vector2>
{
    protected override Vector2 Get(LayoutElement target) => new(target.PreferredWidth, target.PreferredHeight);

    protected override void Set(LayoutElement target, Vector2 value) => (target.PreferredWidth, target.PreferredHeight) = (value.X, value.Y);
}

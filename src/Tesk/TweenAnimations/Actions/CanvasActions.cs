using System.Numerics;
using Engine.Drawing;
using Engine.Ui;
using Engine.Ui.Controls;
using Engine.Ui.Layout;

namespace Tesk.TweenAnimations.Actions;

/// <summary>Fades an element with everything below it.</summary>
public sealed class CanvasGroupFadeTweenAction : AValueTweenAction<CanvasGroup, float>
{
    protected override float Get(CanvasGroup target) => target.Alpha;

    protected override void Set(CanvasGroup target, float value) => target.Alpha = value;
}

/// <summary>Fades an image or a text alone; <see cref="CanvasGroupFadeTweenAction"/> takes those below along.</summary>
public sealed class GraphicFadeTweenAction : AValueTweenAction<Graphic, float>
{
    protected override float Get(Graphic target) => target.Color.A;

    protected override void Set(Graphic target, float value) => target.Color = target.Color.WithAlpha(value);
}

/// <summary>Colours an image or a text; the elements below keep their colours.</summary>
public sealed class GraphicColorTweenAction : AColorTweenAction<Graphic>
{
    protected override Color Get(Graphic target) => target.Color;

    protected override void Set(Graphic target, Color value) => target.Color = value;
}

/// <summary>Colours an image or a text while other animations colour it too.</summary>
public sealed class GraphicBlendableColorTweenAction : ABlendedColorTweenAction<Graphic>
{
    protected override Color Get(Graphic target) => target.Color;

    protected override void Set(Graphic target, Color value) => target.Color = value;
}

/// <summary>Does what <see cref="GraphicFadeTweenAction"/> does, for images only.</summary>
public sealed class ImageFadeTweenAction : AValueTweenAction<Image, float>
{
    protected override float Get(Image target) => target.Color.A;

    protected override void Set(Image target, float value) => target.Color = target.Color.WithAlpha(value);
}

/// <summary>Does what <see cref="GraphicColorTweenAction"/> does, for images only.</summary>
public sealed class ImageColorTweenAction : AColorTweenAction<Image>
{
    protected override Color Get(Image target) => target.Color;

    protected override void Set(Image target, Color value) => target.Color = value;
}

/// <summary>Does what <see cref="GraphicBlendableColorTweenAction"/> does, for images only.</summary>
public sealed class ImageBlendableColorTweenAction : ABlendedColorTweenAction<Image>
{
    protected override Color Get(Image target) => target.Color;

    protected override void Set(Image target, Color value) => target.Color = value;
}

/// <summary>Shows a greater or smaller share of an image; only those of the filled kind heed it.</summary>
public sealed class ImageFillAmountTweenAction : AValueTweenAction<Image, float>
{
    protected override float Get(Image target) => target.FillAmount;

    protected override void Set(Image target, float value) => target.FillAmount = value;
}

/// <summary>Moves a slider as if the player dragged it: its listeners hear of each step.</summary>
public sealed class SliderValueTweenAction : AValueTweenAction<Slider, float>
{
    protected override float Get(Slider target) => target.Value;

    protected override void Set(Slider target, float value) => target.Value = value;
}

/// <summary>Scrolls both ways at once: 0 is the left or lower end, 1 the right or upper one.</summary>
public sealed class ScrollRectNormalizedPosTweenAction : AValueTweenAction<ScrollView, Vector2>
{
    protected override Vector2 Get(ScrollView target) => target.NormalizedPosition;

    protected override void Set(ScrollView target, Vector2 value) => target.NormalizedPosition = value;
}

/// <summary>Scrolls sideways: 0 is the left end, 1 the right one.</summary>
public sealed class ScrollRectHorizontalNormalizedPosTweenAction : AValueTweenAction<ScrollView, float>
{
    protected override float Get(ScrollView target) => target.NormalizedPosition.X;

    protected override void Set(ScrollView target, float value) => target.NormalizedPosition = target.NormalizedPosition with { X = value };
}

/// <summary>Scrolls up or down: 0 is the lower end, 1 the upper one.</summary>
public sealed class ScrollRectVerticalNormalizedPosTweenAction : AValueTweenAction<ScrollView, float>
{
    protected override float Get(ScrollView target) => target.NormalizedPosition.Y;

    protected override void Set(ScrollView target, float value) => target.NormalizedPosition = target.NormalizedPosition with { Y = value };
}

/// <summary>Changes an element's share of the room that its layout has left over.</summary>
public sealed class LayoutElementFlexibleSizeTweenAction : AValueTweenAction<LayoutElement, Vector2>
{
    protected override Vector2 Get(LayoutElement target) => new(target.FlexibleWidth, target.FlexibleHeight);

    protected override void Set(LayoutElement target, Vector2 value) => (target.FlexibleWidth, target.FlexibleHeight) = (value.X, value.Y);
}

/// <summary>Changes the size that a layout leaves to an element in any case.</summary>
public sealed class LayoutElementMinSizeTweenAction : AValueTweenAction<LayoutElement, Vector2>
{
    protected override Vector2 Get(LayoutElement target) => new(target.MinWidth, target.MinHeight);

    protected override void Set(LayoutElement target, Vector2 value) => (target.MinWidth, target.MinHeight) = (value.X, value.Y);
}

/// <summary>Changes the size that a layout gives to an element when there is room for it.</summary>
public sealed class LayoutElementPreferredSizeTweenAction : AValueTweenAction<LayoutElement, Vector2>
{
    protected override Vector2 Get(LayoutElement target) => new(target.PreferredWidth, target.PreferredHeight);

    protected override void Set(LayoutElement target, Vector2 value) => (target.PreferredWidth, target.PreferredHeight) = (value.X, value.Y);
}

using System.Numerics;
using Engine.Drawing;
using Engine.Text;
using Engine.Tweening;

namespace Tesk.TweenAnimations.Actions;

/// <summary>Colours the letters of a text, but not the line around them.</summary>
public sealed class TextLabelColorTweenAction : AColorTweenAction<Label>
{
    protected override Color Get(Label target) => target.Color;

    protected override void Set(Label target, Color value) => target.Color = value;
}

/// <summary>Fades a text with its pictures and the line around its letters.</summary>
public sealed class TextLabelFadeTweenAction : AValueTweenAction<Label, float>
{
    protected override float Get(Label target) => target.Color.A;

    protected override void Set(Label target, float value) => target.Color = target.Color.WithAlpha(value);
}

/// <summary>Colours the line around the letters, where the text has one.</summary>
public sealed class TextLabelOutlineColorTweenAction : AColorTweenAction<Label>
{
    protected override Color Get(Label target) => target.OutlineColor;

    protected override void Set(Label target, Color value) => target.OutlineColor = value;
}

/// <summary>Changes the size of the letters, so that lines may break anew; <see cref="TextLabelScaleTweenAction"/> keeps them.</summary>
public sealed class TextLabelFontSizeTweenAction : AValueTweenAction<Label, float>
{
    protected override float Get(Label target) => target.FontSize;

    protected override void Set(Label target, float value) => target.FontSize = value;
}

/// <summary>Enlarges a text as a whole, like a picture: its lines stay as they are.</summary>
public sealed class TextLabelScaleTweenAction : AValueTweenAction<Label, float>
{
    protected override float Get(Label target) => target.Transform.LocalScale.X;

    protected override void Set(Label target, float value) => target.Transform.LocalScale = new Vector3(value);
}

/// <summary>Uncovers a text letter by letter; those that are still hidden keep their room.</summary>
public sealed class TextLabelMaxVisibleCharactersTweenAction : ATweenObjectAction<Label>
{
    public int _EndCharacterCount;

    protected override Tween GetTween(Label target) =>
        Tweens.To(() => Math.Min(target.VisibleLetters, target.LetterCount), value => target.VisibleLetters = value, _EndCharacterCount, _Duration);
}

/// <summary>Types a text over the one that stands there.</summary>
public sealed class TextLabelTextTweenAction : ATweenObjectAction<Label>
{
    public string _EndText = "";
    public bool _RichTextEnabled = true;
    public Scramble _ScrambleMode;

    /// <summary>Empty for the letters of the mode.</summary>
    public string _ScrambleChars = "";

    protected override Tween GetTween(Label target) => Tweens.Type(
        () => target.Text, value => target.Text = value, _EndText, _Duration, _RichTextEnabled, _ScrambleMode,
        _ScrambleChars.Length > 0 ? _ScrambleChars : null);
}

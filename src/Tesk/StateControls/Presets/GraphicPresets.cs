using Engine.Drawing;
using Engine.Text;
using Engine.Ui;
using Tesk.Core.ExtensionMethods;
using Tesk.Localization;
using Tesk.Utils;

namespace Tesk.StateControls.Presets;

/// <summary>Makes one graphic more or less transparent and keeps its tint.</summary>
public sealed class GraphicAlphaPreset : AStateValuePreset<Graphic, float>
{
    protected override void ApplyTo(Graphic target) => target.SetAlpha(PresetState);
}

/// <summary>Gives a graphic a colour of the preset's own, transparency included.</summary>
public sealed class GraphicColorPreset : AStateValuePreset<Graphic, Color>
{
    protected override void ApplyTo(Graphic target) => target.Color = PresetState;
}

/// <summary>Has a graphic drawn with another material, or with the plain one when none is named.</summary>
public sealed class GraphicMaterialPreset : AStateValuePreset<Graphic, Material?>
{
    protected override void ApplyTo(Graphic target) => target.Material = PresetState;
}

/// <summary>Gives a graphic a colour that many things share, or leaves it as it is when none is named.</summary>
public sealed class GraphicStyleColorPreset : AStateValuePreset<Graphic, ColorStylePreset?>
{
    protected override void ApplyTo(Graphic target) => target.Color = PresetState?.Color ?? target.Color;
}

/// <summary>Says how much of a filled image shows, from 0 to 1.</summary>
public sealed class ImageFillAmountPreset : AStateValuePreset<Image, float>
{
    protected override void ApplyTo(Image target) => target.FillAmount = PresetState;
}

/// <summary>Changes the picture of an image, which shows a plain area without one.</summary>
public sealed class ImageSpritePreset : AStateValuePreset<Image, Sprite?>
{
    protected override void ApplyTo(Image target) => target.Sprite = PresetState;
}

/// <summary>Writes a text that is the same in every language.</summary>
public sealed class TextLabelTextPreset : AStateValuePreset<Label, string>
{
    protected override void ApplyTo(Label target) => target.Text = PresetState;
}

/// <summary>Has a label write another text, which follows the player's language.</summary>
public sealed class LocalizeTermPreset : AStateValuePreset<LocalizedLabel, LocalizedTextField>
{
    protected override void ApplyTo(LocalizedLabel target) => target.Reference = PresetState;
}

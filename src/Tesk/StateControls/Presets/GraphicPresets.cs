using Engine.Drawing;
using Engine.Text;
using Engine.Ui;
using Tesk.Core.ExtensionMethods;
using Tesk.Localization;
using Tesk.Utils;

namespace Tesk.StateControls.Presets;

public sealed class GraphicAlphaPreset : AStateValuePreset<Graphic, float>
{
    protected override void ApplyTo(Graphic target) => target.SetAlpha(PresetState);
}

public sealed class GraphicColorPreset : AStateValuePreset<Graphic, Color>
{
    protected override void ApplyTo(Graphic target) => target.Color = PresetState;
}

public sealed class GraphicMaterialPreset : AStateValuePreset<Graphic, Material?>
{
    protected override void ApplyTo(Graphic target) => target.Material = PresetState;
}

public sealed class GraphicStyleColorPreset : AStateValuePreset<Graphic, ColorStylePreset?>
{
    protected override void ApplyTo(Graphic target) => target.Color = PresetState?.Color ?? target.Color;
}

public sealed class ImageFillAmountPreset : AStateValuePreset<Image, float>
{
    protected override void ApplyTo(Image target) => target.FillAmount = PresetState;
}

public sealed class ImageSpritePreset : AStateValuePreset<Image, Sprite?>
{
    protected override void ApplyTo(Image target) => target.Sprite = PresetState;
}

public sealed class TextLabelTextPreset : AStateValuePreset<Label, string>
{
    protected override void ApplyTo(Label target) => target.Text = PresetState;
}

public sealed class LocalizeTermPreset : AStateValuePreset<LocalizedLabel, LocalizedTextField>
{
    protected override void ApplyTo(LocalizedLabel target) => target.Reference = PresetState;
}

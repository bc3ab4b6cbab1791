using Engine.Drawing;
using Engine.Objects;
using Tesk.DataStructures.Gradients;
using Tesk.Serialization;

namespace Tesk.Utils.VisualPresets;

[JsonTypeName("StringVisualPreset")]
public sealed class StringVisualPreset : AVisualPreset<StringVisualID, string>
{
    public override int SortOrder => 9;
}

[JsonTypeName("ColorVisualPreset")]
public sealed class ColorVisualPreset : AVisualPreset<ColorVisualID, Color>
{
    public override int SortOrder => 20;
}

[JsonTypeName("GradientVisualPreset")]
public sealed class GradientVisualPreset : AVisualPreset<GradientVisualID, ColorGradient>
{
    public override int SortOrder => 20;
}

[JsonTypeName("SpriteVisualPreset")]
public sealed class SpriteVisualPreset : AVisualPreset<SpriteVisualID, Sprite>
{
    public override int SortOrder => 30;
}

[JsonTypeName("MaterialVisualPreset")]
public sealed class MaterialVisualPreset : AVisualPreset<MaterialVisualID, Material>
{
    public override int SortOrder => 40;
}

[JsonTypeName("TemplateVisualPreset")]
public sealed class TemplateVisualPreset : AVisualPreset<TemplateVisualID, ITemplate>
{
    public override int SortOrder => 50;
}

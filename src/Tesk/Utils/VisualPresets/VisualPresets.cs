using Engine.Drawing;
using Engine.Objects;
using Tesk.DataStructures.Gradients;

namespace Tesk.Utils.VisualPresets;

public sealed class StringVisualPreset : AVisualPreset<StringVisualID, string>
{
    public override int SortOrder => 9;
}

public sealed class ColorVisualPreset : AVisualPreset<ColorVisualID, Color>
{
    public override int SortOrder => 20;
}

public sealed class GradientVisualPreset : AVisualPreset<GradientVisualID, ColorGradient>
{
    public override int SortOrder => 20;
}

public sealed class SpriteVisualPreset : AVisualPreset<SpriteVisualID, Sprite>
{
    public override int SortOrder => 30;
}

public sealed class MaterialVisualPreset : AVisualPreset<MaterialVisualID, Material>
{
    public override int SortOrder => 40;
}

public sealed class TemplateVisualPreset : AVisualPreset<TemplateVisualID, ITemplate>
{
    public override int SortOrder => 50;
}

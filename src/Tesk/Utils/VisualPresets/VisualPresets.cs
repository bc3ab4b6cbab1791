using Engine.Drawing;
using Engine.Objects;
using Tesk.DataStructures.Gradients;

namespace Tesk.Utils.VisualPresets;

public sealed class StringVisualPreset : AVisualPreset<StringVisualID, string>
{
    public override string TypeLabel => "Strings";

    public override int SortOrder => 9;
}

public sealed class ColorVisualPreset : AVisualPreset<ColorVisualID, Color>
{
    public override string TypeLabel => "Colors";

    public override int SortOrder => 20;
}

public sealed class GradientVisualPreset : AVisualPreset<GradientVisualID, ColorGradient>
{
    public override string TypeLabel => "Gradients";

    public override int SortOrder => 20;
}

public sealed class SpriteVisualPreset : AVisualPreset<SpriteVisualID, Sprite>
{
    public override string TypeLabel => "Sprites";

    public override int SortOrder => 30;
}

public sealed class MaterialVisualPreset : AVisualPreset<MaterialVisualID, Material>
{
    public override string TypeLabel => "Materials";

    public override int SortOrder => 40;
}

public sealed class TemplateVisualPreset : AVisualPreset<TemplateVisualID, ITemplate>
{
    public override string TypeLabel => "Templates";

    public override int SortOrder => 50;
}

using Engine.Drawing;
using Engine.Ui;

namespace Tesk.Core.ExtensionMethods;

/// <summary>Makes a graphic more or less transparent without a change to its tint.</summary>
public static class GraphicExtensionMethods
{
    public static void SetAlpha(this Graphic graphic, float alpha) => graphic.Color = graphic.Color.WithAlpha(alpha);
}

/// <summary>Lets an image vanish while it has no sprite, where it would otherwise show a plain area.</summary>
public static class ImageExtensionMethods
{
    /// <summary>Shows the sprite, or nothing at all without one.</summary>
    public static void SetSprite(this Image image, Sprite? sprite)
    {
        image.Enabled = sprite is not null;
        image.Sprite = sprite;
    }
}

using Engine.Assets;
using Engine.Drawing;

namespace Tesk.DataStructures.SpriteSheets;

/// <summary>Pictures in an order, such as the frames of an animation or the coins of one currency.</summary>
public sealed class SpriteSheetDefinition : DataAsset
{
    public Sprite[] _Sprites = [];

    public Sprite[] Sprites => _Sprites;
}

using Engine.Assets;

namespace Tesk.Utils;

/// <summary>A set of layers that several things agree on, a bit for each.</summary>
public sealed class GlobalLayerMask : DataAsset
{
    public int _LayerMask;

    public int Mask => _LayerMask;

    public static implicit operator int(GlobalLayerMask mask) => mask._LayerMask;
}

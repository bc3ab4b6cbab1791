using System.Numerics;
using Engine.Drawing;
using Engine.Frames;

namespace Entities.Utils.Scrolling;

/// <summary>Slides a repeating texture over the mesh of its object.</summary>
public sealed class TextureScroller : AObjectScroller
{
    public Vector2 _Direction = Vector2.UnitX;
    public string _TextureProperty = "_MainTex";

    /// <summary>Whether to move the texture for everything that shares the material.</summary>
    public bool _UseSharedMaterial;

    private string _offsetName = "";
    private double _currentOffset;

    protected override void OnCreate() => _offsetName = _TextureProperty + "Offset";

    protected override void OnFrame()
    {
        _currentOffset += Time.Delta * FinalSpeed;
        if (Find<ARenderer>() is { SharedMaterial: { } shared } renderer)
            (_UseSharedMaterial ? shared : renderer.Material).Set(_offsetName, new Vector4(GetOffset(_Direction.X), GetOffset(_Direction.Y), 0, 0));
    }

    private float GetOffset(float direction) => (float)(_currentOffset * direction % 1);
}

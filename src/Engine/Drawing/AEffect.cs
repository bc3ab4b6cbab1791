using System.Numerics;

namespace Engine.Drawing;

/// <summary>Something made of quads in the world: particles, lines, trails, pictures. It is written anew for each picture.</summary>
public abstract class AEffect : ARenderer
{
    /// <summary>Nothing is drawn without one.</summary>
    public Sprite? Image { get; set; }

    /// <summary>Whether it adds light, or covers what is behind it.</summary>
    public bool AddsLight { get; set; }

    /// <summary>How much of its light shines over its edge.</summary>
    public float Glow { get; set; } = .4f;

    public override Bounds Bounds => new(Transform.Position, Vector3.Zero);

    protected internal abstract void Write(WorldQuads quads);

    internal uint PaintOf(Color color)
    {
        uint paint = color.ToPremultiplied();
        return AddsLight ? paint & 0x00FFFFFF | (uint)(Math.Clamp(color.A * Glow, 0, 1) * 255) << 24 : paint;
    }
}

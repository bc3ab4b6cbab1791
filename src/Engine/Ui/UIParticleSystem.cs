using System.Numerics;
using Engine.Drawing;

namespace Engine.Ui;

/// <summary>
/// Draws the particle systems on its object and below as a part of the canvas, so that they can be in front of other elements. Their
/// lengths are in canvas units. All of them have to use the same texture, as the images of <see cref="Art"/> do.
/// </summary>
public sealed class UIParticleSystem : Graphic, IParticleCanvas
{
    private const int MIN_QUADS = 16;

    /// <summary>Far enough for lines to have the same width everywhere.</summary>
    private const float EYE_DISTANCE = 10_000;

    private static readonly WorldQuads WorldQuads = new();

    private readonly List<ParticleSystem> _systems = [];
    private bool _isVisible;

    public UIParticleSystem()
    {
        BlocksPointer = false;
    }

    public override Texture? Texture => _systems.Find(static system => system.Image is not null)?.Image!.Texture;

    Matrix4x4 IParticleCanvas.ToWorld => Canvas!.Transform.LocalToWorld;

    void IParticleCanvas.Add(ParticleSystem system) => _systems.Add(system);

    void IParticleCanvas.Remove(ParticleSystem system) => _systems.Remove(system);

    protected override void OnCreate()
    {
        foreach (var system in Object.FindAllInChildren<ParticleSystem>())
            system.MoveTo(this);
    }

    protected override void OnLateFrame()
    {
        bool wasVisible = _isVisible;
        _isVisible = _systems.Exists(static system => system.HasParticles);
        if (_isVisible || wasVisible)
            MarkChanged();
    }

    protected override void Fill(QuadList quads)
    {
        var canvas = Canvas!.Transform;
        WorldQuads.Start(canvas.Position - canvas.Forward * EYE_DISTANCE, canvas.Right, canvas.Up);
        foreach (var system in _systems)
            system.Write(WorldQuads);

        Add(quads, WorldQuads.AlphaBlended.Vertices, uint.MaxValue);

        // A colour without alpha is additive.
        Add(quads, WorldQuads.Additive.Vertices, 0x00FFFFFF);

        // The canvas rebuilds its whole list if the number of quads changes. Empty ones avoid that for most particles.
        if (quads.Count > 0)
            quads.Add(Math.Max(MIN_QUADS, (int)BitOperations.RoundUpToPowerOf2((uint)quads.Count)) - quads.Count).Clear();
    }

    private void Add(QuadList quads, ReadOnlySpan<WorldVertex> vertices, uint colorMask)
    {
        var toLocal = Transform.WorldToLocal;
        var tint = new ScreenQuads.Tint(Color, 1);
        var target = quads.Add(vertices.Length / 4);
        for (int i = 0; i < target.Length; i++)
        {
            var position = Vector3.Transform(vertices[i].Position, toLocal);
            target[i] = new CanvasVertex
            {
                Position = new Vector2(position.X, position.Y), Uv = vertices[i].Uv, Color = tint.Apply(vertices[i].Color & colorMask),
            };
        }
    }
}

using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui;

namespace Entities.View;

/// <summary>Rays of light that turn slowly behind something to be proud of.</summary>
public sealed class LightRays : Graphic
{
    private const int RAYS = 14;
    private const float SPREAD = .46f;
    private const float TURNS_PER_SECOND = .02f;

    public override Texture Texture => Art.White.Texture;

    protected override void OnFrame() =>
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, (float)Time.UnscaledNow * TURNS_PER_SECOND * MathF.Tau);

    protected override void Fill(QuadList quads)
    {
        const uint COLOR_WITHOUT_ALPHA = 0x00FFFFFF;
        var uv = Art.White.Uv;
        var white = new Vector2(uv.X + uv.Z, uv.Y + uv.W) / 2;

        // Colour without alpha adds light; it fades outwards.
        uint bright = Color.ToPremultiplied() & COLOR_WITHOUT_ALPHA;
        float reach = Rectangle.Rect.Width / 2;
        var corners = quads.Add(RAYS);
        for (int i = 0; i < RAYS; i++)
        {
            float angle = i * MathF.Tau / RAYS;
            float half = MathF.PI / RAYS * SPREAD * (i % 2 == 0 ? 1 : .6f);
            corners[i * 4] = Corner(0, 0, bright);
            corners[i * 4 + 1] = Corner(angle + half, reach, 0);
            corners[i * 4 + 2] = Corner(angle, reach, 0);
            corners[i * 4 + 3] = Corner(angle - half, reach, 0);
        }

        CanvasVertex Corner(float angle, float distance, uint color) =>
            new() { Position = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * distance, Uv = white, Color = color };
    }
}

using System.Numerics;
using Engine.Desktop.Gpu;
using Engine.Drawing;

namespace Engine.Desktop.Passes;

/// <summary>The lights that a camera sees. Each mesh is only lit by those that reach it.</summary>
internal sealed class SceneLights
{
    public const int MAX_SHADOWS = 4;

    /// <summary>The size of the arrays in the shader. The weakest of further lights are left out.</summary>
    private const int MAX_LIGHTS = 16;

    private static readonly Comparison<Light> ByImportance = static (a, b) =>
        (b.ShadowStrength > 0, b.Intensity * b.Range).CompareTo((a.ShadowStrength > 0, a.Intensity * a.Range));

    private readonly List<Light> _lights = [];
    private readonly Vector4[] _positions = new Vector4[MAX_LIGHTS];
    private readonly Vector4[] _colors = new Vector4[MAX_LIGHTS];

    /// <summary>How many of the lights have shadows. They come first.</summary>
    public int ShadowCount { get; private set; }

    public void Collect(Camera camera, in Viewpoint viewpoint, bool hasShadows)
    {
        _lights.Clear();
        ShadowCount = 0;
        var lights = Light.All;
        for (int i = 0; i < lights.Count; i++)
        {
            if (lights[i] is { Intensity: > 0 } light && camera.CanSee(light.Object) && viewpoint.IsVisible(light.Transform.Position, light.Range, 0))
                _lights.Add(light);
        }

        if (_lights.Count == 0)
            return;

        _lights.Sort(ByImportance);
        if (_lights.Count > MAX_LIGHTS)
            _lights.RemoveRange(MAX_LIGHTS, _lights.Count - MAX_LIGHTS);

        for (int i = 0; i < _lights.Count; i++)
            Add(i, _lights[i], hasShadows && i < MAX_SHADOWS);
    }

    /// <summary>Returns a bit for each light that reaches a sphere.</summary>
    public int FindNear(Vector3 center, float radius)
    {
        int found = 0;
        for (int i = 0; i < _lights.Count; i++)
        {
            var light = _positions[i];
            float reach = light.W + radius;
            if (Vector3.DistanceSquared(new Vector3(light.X, light.Y, light.Z), center) < reach * reach)
                found |= 1 << i;
        }

        return found;
    }

    public void Apply(ShaderProgram shader)
    {
        shader.Set("lightPositions", _positions);
        shader.Set("lightColours", _colors);
    }

    /// <summary>Returns what a light sees on one side of the cube around it. The shader also depends on the order of the sides.</summary>
    public Matrix4x4 GetShadowView(int light, int side)
    {
        // Relative to the range. The shader needs the same value.
        const float NEAR = .02f;
        var (position, far) = (_lights[light].Transform.Position, _lights[light].Range);
        int axis = side / 2;
        var toSide = default(Matrix4x4);
        toSide[(axis + 1) % 3, 0] = 1;
        toSide[(axis + 2) % 3, 1] = 1;
        toSide[axis, 2] = side % 2 == 0 ? 1 : -1;
        toSide[3, 3] = 1;
        var projection = new Matrix4x4(
            1, 0, 0, 0,
            0, 1, 0, 0,
            0, 0, (1 + NEAR) / (1 - NEAR), 1,
            0, 0, -2 * far * NEAR / (1 - NEAR), 0);
        return Matrix4x4.CreateTranslation(-position) * toSide * projection;
    }

    private void Add(int index, Light light, bool hasShadow)
    {
        ShadowCount += hasShadow && light.ShadowStrength > 0 ? 1 : 0;
        _positions[index] = new Vector4(light.Transform.Position, light.Range);
        _colors[index] = new Vector4(new Vector3(light.Color.R, light.Color.G, light.Color.B) * light.Intensity, hasShadow ? light.ShadowStrength : 0);
    }
}

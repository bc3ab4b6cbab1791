using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Tesk.Core.Utils;

namespace Entities.Level.Towers.View;

/// <summary>Pictures of towers for cards and windows, taken once from their own models.</summary>
public static class TowerPictures
{
    private const int LAYER = 7;
    private const int PIXELS = 256;
    private const float DISTANCE = 15;

    private static readonly Dictionary<string, RenderTexture> Taken = [];

    static TowerPictures() => GameLoop.Ended += Taken.Clear;

    /// <summary>Null for a tower without a model.</summary>
    public static Texture? Of(TowerInstance tower)
    {
        string id = tower.GetVisualID();
        if (Taken.TryGetValue(id, out var picture) || tower.GetTemplate() is not { } template)
            return picture;

        picture = RenderTexture.Take(PIXELS, PIXELS);
        Take(template.Prototype, picture);
        Taken[id] = picture;
        return picture;
    }

    private static void Take(TowerController prototype, RenderTexture picture)
    {
        var scene = Scenes.Current.Active;
        var stage = new SceneObject("Tower picture");
        var model = new SceneObject("Model", stage);
        CopyMeshes(prototype.Object, model);
        var middle = prototype.VisualCenter is { } center ? center.LocalPosition + new Vector3(0, .42f, 0) : new Vector3(0, .42f, 0);
        var eye = new SceneObject("Camera", stage);
        eye.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(-29), float.DegreesToRadians(36), 0);
        eye.Transform.LocalPosition = middle - eye.Transform.Forward * DISTANCE;
        float reach = 1.25f + .42f * (prototype.VisualCenter?.LocalPosition.Length() ?? 0);
        var camera = eye.Add(new Camera
        {
            FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(reach / DISTANCE)),
            Background = Color.Clear,
            Layers = 1 << LAYER,
            Target = picture,
            Enabled = false,
            Sunlight = new Sunlight(new Vector3(-.55f, .8f, -.5f), middle, 3),
        });
        scene.Add(stage);
        camera.Render();
        stage.DestroyNow();
    }

    /// <summary>Without weapons, colliders and whatever else lives on a tower.</summary>
    private static void CopyMeshes(SceneObject source, SceneObject copy)
    {
        copy.Layer = LAYER;
        foreach (var renderer in source.Components.OfType<MeshRenderer>())
            copy.Add(new MeshRenderer(renderer.Mesh!) { SharedMaterial = renderer.SharedMaterial });

        foreach (var child in source.Children.Where(static child => child.ActiveSelf))
        {
            var part = new SceneObject(child.Name, copy);
            part.Transform.LocalPosition = child.Transform.LocalPosition;
            part.Transform.LocalRotation = child.Transform.LocalRotation;
            part.Transform.LocalScale = child.Transform.LocalScale;
            CopyMeshes(child, part);
        }
    }
}

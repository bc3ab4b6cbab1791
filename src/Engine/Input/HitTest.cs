using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui;

namespace Engine.Input;

/// <summary>Finds the collider that a ray meets first; the physics world answers.</summary>
public interface IColliderPicker
{
    /// <param name="layers">A bit for each layer that counts.</param>
    bool TryPick(Ray ray, int layers, out SceneObject target, out Vector3 point);
}

/// <summary>What lies under a point of the screen, in the order in which it is drawn: canvases before the world.</summary>
public static class HitTest
{
    private static readonly List<PointerHit> Found = [];

    static HitTest() => GameLoop.Ended += () => Colliders = null;

    public static IColliderPicker? Colliders { get; set; }

    public static PointerHit Find(Vector2 screenPoint)
    {
        Found.Clear();
        FindAll(screenPoint, Found, onlyFirst: true);
        return Found.Count > 0 ? Found[0] : default;
    }

    /// <summary>Adds everything under the point, the foremost first.</summary>
    public static void FindAll(Vector2 screenPoint, List<PointerHit> hits, bool onlyFirst = false)
    {
        var canvases = Canvases.Current.All;
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            FindAll(canvases[i], screenPoint, hits, onlyFirst);
            if (onlyFirst && hits.Count > 0)
                return;
        }

        FindColliders(screenPoint, hits, onlyFirst);
    }

    /// <summary>Adds the graphics of one canvas alone.</summary>
    public static void FindAll(Canvas canvas, Vector2 screenPoint, List<PointerHit> hits, bool onlyFirst = false)
    {
        var drawn = canvas.Drawer;
        if (!drawn.CatchesPointer)
            return;

        var point = drawn.ToWorld(screenPoint);
        var graphics = drawn.Drawing.Graphics;
        for (int i = graphics.Count - 1; i >= 0; i--)
        {
            if (!graphics[i].IsUnder(screenPoint, point))
                continue;

            hits.Add(new PointerHit(graphics[i].Object, point, drawn.Viewer, IsCanvas: true));
            if (onlyFirst)
                return;
        }
    }

    private static void FindColliders(Vector2 screenPoint, List<PointerHit> hits, bool onlyFirst)
    {
        if (Colliders is null)
            return;

        var cameras = Camera.All;
        for (int i = cameras.Count - 1; i >= 0; i--)
        {
            var camera = cameras[i];
            if (camera.Target is not null || !camera.PixelArea.Contains(screenPoint))
                continue;

            if (!Colliders.TryPick(camera.ScreenToRay(screenPoint), camera.Layers, out var target, out var point))
                continue;

            hits.Add(new PointerHit(target, point, camera, IsCanvas: false));
            if (onlyFirst)
                return;
        }
    }
}

using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Physics;
using Engine.Ui;

namespace Engine.Input;

/// <summary>What lies under a point of the screen, in the order in which it is drawn: canvases before the world.</summary>
public static class HitTest
{
    private static readonly List<PointerHit> Found = [];

    static HitTest() => GameLoop.Ended += () => WorldLayers = -1;

    /// <summary>A bit for each layer whose colliders the pointer meets, if the camera draws it as well.</summary>
    public static int WorldLayers { get; set; } = -1;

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
        var cameras = Camera.All;
        for (int i = cameras.Count - 1; i >= 0; i--)
        {
            var camera = cameras[i];
            if (camera.Target is not null || !camera.PixelArea.Contains(screenPoint))
                continue;

            var ray = camera.ScreenToRay(screenPoint);
            if (!PhysicsWorld.RayCast(ray.Origin, ray.Direction, camera.Far, camera.Layers & WorldLayers, out var hit))
                continue;

            hits.Add(new PointerHit(hit.Collider.Object, hit.Point, camera, IsCanvas: false));
            if (onlyFirst)
                return;
        }
    }
}

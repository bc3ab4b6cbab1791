using System.Numerics;
using Engine.Drawing;
using Engine.Input;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>Whether a canvas covers the window, hangs before a camera or stands in the world.</summary>
public enum CanvasMode
{
    /// <summary>Over the whole window, with its centre in the origin of the world.</summary>
    Screen,

    /// <summary>Ahead of its camera, as large as the camera's picture.</summary>
    Camera,

    /// <summary>Where its object stands, seen through its camera.</summary>
    World,
}

/// <summary>
/// The root of what is drawn over the picture. It has the window's shape and is never smaller than its reference size.
/// One hundred units of a screen canvas are one world unit: places on different canvases can be compared and tweened
/// as they are.
/// </summary>
public sealed class Canvas : Component
{
    public const float UNITS_IN_WORLD_UNIT = 100;

    /// <summary>The size for which screens are drawn.</summary>
    public static readonly Vector2 UsualSize = new(540, 960);

    private float _scaleFactor = 1;
    private Matrix4x4 _worldToScreen = Matrix4x4.Identity;

    public Canvas()
    {
        Drawing = new CanvasDrawing(this);
    }

    /// <summary>Real pixels in a unit of every canvas that covers the window and has the usual size.</summary>
    public static float ScaleOfScreen => Math.Min(Screen.Width / UsualSize.X, Screen.Height / UsualSize.Y);

    /// <summary>Width by height of the usual size.</summary>
    public static float UsualAspect => UsualSize.X / UsualSize.Y;

    public CanvasMode Mode { get; init; }

    /// <summary>Null takes the main camera; a screen canvas needs none.</summary>
    public Camera? Camera { get; set; }

    /// <summary>How far ahead of its camera the canvas lies.</summary>
    public float PlaneDistance { get; init; } = 10;

    /// <summary>Canvas units that fit into every window.</summary>
    public Vector2 ReferenceSize
    {
        get;
        set
        {
            field = value;
            if (IsActiveAndEnabled)
                Fit();
        }
    } = UsualSize;

    /// <summary>Canvases with a higher number lie in front; equal ones in the order of their activation.</summary>
    public int SortOrder
    {
        get;
        set
        {
            field = value;
            if (IsActiveAndEnabled)
                Canvases.Current.OrderChanged();
        }
    }

    /// <summary>Whether a canvas below another one is sorted by its own number instead of lying in its place.</summary>
    public bool OverridesSorting { get; init; }

    /// <summary>Whether the pointer meets its graphics.</summary>
    public bool CatchesPointer
    {
        get;
        set
        {
            field = value;
            if (IsActiveAndEnabled)
                Canvases.Current.GraphicsChanged(Object);
        }
    } = true;

    /// <summary>Real pixels in one canvas unit.</summary>
    public float ScaleFactor => Drawer._scaleFactor;

    /// <summary>The size in canvas units.</summary>
    public Vector2 Size => Object.Rectangle.Size;

    public Canvas? Outer => Object.Parent?.FindAbove<Canvas>(includeInactive: true);

    public Canvas Root => Outer?.Root ?? this;

    /// <summary>The camera that sees the canvas; null for a screen canvas.</summary>
    public Camera? Viewer => Root.Mode == CanvasMode.Screen ? null : Root.Camera.OrNull() ?? Camera.Main;

    internal Matrix4x4 WorldToScreen => Drawer._worldToScreen;

    /// <summary>The size of the window or texture whose pixels its quads count.</summary>
    internal Vector2 PictureSize { get; private set; }

    internal CanvasDrawing Drawing { get; }

    /// <summary>Whether it keeps a list of its own; another canvas draws its graphics otherwise.</summary>
    internal bool DrawsItself => OverridesSorting || Outer is null;

    internal Canvas Drawer => DrawsItself ? this : Outer!.Drawer;

    /// <summary>Screen pixels of a point in the world of this canvas.</summary>
    public Vector2 ToScreen(Vector3 worldPoint)
    {
        var seen = Vector4.Transform(new Vector4(worldPoint, 1), WorldToScreen);
        return new Vector2(seen.X, seen.Y) / seen.W;
    }

    /// <summary>The upright screen rectangle around an element.</summary>
    public Rect ToScreen(RectTransform element)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        element.GetWorldCorners(corners);
        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (var corner in corners)
        {
            var seen = ToScreen(corner);
            min = Vector2.Min(min, seen);
            max = Vector2.Max(max, seen);
        }

        return Rect.Between(min, max);
    }

    /// <summary>The point of the canvas plane under a screen point, in the world.</summary>
    public Vector3 ToWorld(Vector2 screenPoint)
    {
        if (Viewer is not { } camera)
            return new Vector3((screenPoint - Screen.Size / 2) / (ScaleFactor * UNITS_IN_WORLD_UNIT), 0);

        return camera.ScreenToRay(screenPoint).TryMeetPlane(Transform.Position, Transform.Forward, out var point) ? point : Transform.Position;
    }

    /// <summary>A screen point in canvas units from the centre.</summary>
    public Vector2 ToCanvas(Vector2 screenPoint) => ToLocal(screenPoint, Object.Rectangle);

    /// <summary>A screen point in an element's own units, seen from its pivot.</summary>
    public Vector2 ToLocal(Vector2 screenPoint, RectTransform element)
    {
        var local = element.ToLocal(ToWorld(screenPoint));
        return new Vector2(local.X, local.Y);
    }

    protected override void OnActivate() => Canvases.Current.Add(this);

    protected override void OnDeactivate() => Canvases.Current.Remove(this);

    /// <summary>Other groups may fade it now.</summary>
    protected override void OnParentChanged() => Drawing.MarkOrderStale();

    /// <summary>Takes the shape of the window or of the camera's picture.</summary>
    internal void Fit()
    {
        var camera = Viewer;
        var area = camera?.PixelArea ?? new Rect(0, 0, Screen.Width, Screen.Height);
        PictureSize = camera?.Target is { } target ? new Vector2(target.Width, target.Height) : Screen.Size;
        float factor = Math.Min(area.Width / ReferenceSize.X, area.Height / ReferenceSize.Y);
        if (Outer is null && Mode != CanvasMode.World)
            Cover(area.Size / factor, camera);

        SetView(factor, camera is null ? ScreenView(factor) : camera.View * camera.Projection * ToPixels(area));
    }

    private static Matrix4x4 ScreenView(float factor)
    {
        var center = Screen.Size / 2;
        return Matrix4x4.CreateScale(factor * UNITS_IN_WORLD_UNIT) * Matrix4x4.CreateTranslation(center.X, center.Y, 0);
    }

    /// <summary>From -1 to 1 on both axes to the pixels of an area.</summary>
    private static Matrix4x4 ToPixels(Rect area) =>
        Matrix4x4.CreateScale(area.Width / 2, area.Height / 2, 1) * Matrix4x4.CreateTranslation(area.Center.X, area.Center.Y, 0);

    private void Cover(Vector2 size, Camera? camera)
    {
        var rectangle = Object.Rectangle;
        rectangle.Place(new Vector2(.5f), rectangle.AnchoredPosition, size);
        if (camera is null)
        {
            rectangle.Position = Vector3.Zero;
            rectangle.LocalScale = new Vector3(1 / UNITS_IN_WORLD_UNIT);
            return;
        }

        var bottom = camera.ViewportToWorld(new Vector3(.5f, 0, PlaneDistance));
        var top = camera.ViewportToWorld(new Vector3(.5f, 1, PlaneDistance));
        rectangle.Position = (bottom + top) / 2;
        rectangle.Rotation = camera.Transform.Rotation;
        rectangle.LocalScale = new Vector3(Vector3.Distance(bottom, top) / size.Y);
    }

    private void SetView(float factor, Matrix4x4 worldToScreen)
    {
        if (factor != _scaleFactor)
            Drawing.MarkAllChanged();

        if (worldToScreen != _worldToScreen)
            Drawing.MarkMoved();

        (_scaleFactor, _worldToScreen) = (factor, worldToScreen);
        if (Mode == CanvasMode.Screen && Outer is null)
            Art.Atlas.Scale = factor;
    }
}

using System.Numerics;
using Engine.Drawing;
using Engine.Input;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>
/// The root of what is drawn over the picture. It has the window's shape and is never smaller than its reference size.
/// One hundred of its units are one world unit, and its centre is the origin of the world: positions of elements on
/// different canvases can be compared and tweened as they are.
/// </summary>
public sealed class Canvas : Component
{
    public const float UNITS_IN_WORLD_UNIT = 100;

    private int _sortOrder;
    private float _scaleFactor = 1;
    private Matrix4x4 _worldToScreen = Matrix4x4.Identity;

    public Canvas()
    {
        Drawing = new CanvasDrawing(this);
    }

    /// <summary>Canvas units that fit into every window.</summary>
    public Vector2 ReferenceSize { get; init; } = new(540, 1170);

    /// <summary>Canvases with a higher number lie in front; equal ones in the order of their activation.</summary>
    public int SortOrder
    {
        get => _sortOrder;
        set
        {
            _sortOrder = value;
            if (IsActiveAndEnabled)
                Canvases.Current.OrderChanged();
        }
    }

    /// <summary>Whether a canvas below another one is sorted by its own number instead of lying in its place.</summary>
    public bool OverridesSorting { get; init; }

    /// <summary>Whether the pointer meets its graphics.</summary>
    public bool CatchesPointer { get; set; } = true;

    /// <summary>Real pixels in one canvas unit.</summary>
    public float ScaleFactor => DrawsItself ? _scaleFactor : Outer!.ScaleFactor;

    /// <summary>The size in canvas units.</summary>
    public Vector2 Size => Object.Rectangle.Size;

    public Canvas? Outer => Object.Parent?.FindAbove<Canvas>(includeInactive: true);

    public Canvas Root => Outer?.Root ?? this;

    internal Matrix4x4 WorldToScreen => DrawsItself ? _worldToScreen : Outer!.WorldToScreen;

    internal CanvasDrawing Drawing { get; }

    /// <summary>Whether it keeps a list of its own; another canvas draws its graphics otherwise.</summary>
    internal bool DrawsItself => OverridesSorting || Outer is null;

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
    public Vector3 ToWorld(Vector2 screenPoint) =>
        new((screenPoint - Screen.Size / 2) / (ScaleFactor * UNITS_IN_WORLD_UNIT), 0);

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

    /// <summary>Takes the window's shape.</summary>
    internal void Fit()
    {
        float factor = Math.Min(Screen.Width / ReferenceSize.X, Screen.Height / ReferenceSize.Y);
        var center = Screen.Size / 2;
        _worldToScreen = Matrix4x4.CreateScale(factor * UNITS_IN_WORLD_UNIT) * Matrix4x4.CreateTranslation(center.X, center.Y, 0);
        Drawing.SetScale(isSharper: factor != _scaleFactor);
        _scaleFactor = factor;
        if (Outer is not null)
            return;

        var rectangle = Object.Rectangle;
        rectangle.Place(new Vector2(.5f), Vector2.Zero, Screen.Size / factor);
        rectangle.LocalPosition = Vector3.Zero;
        rectangle.LocalScale = new Vector3(1 / UNITS_IN_WORLD_UNIT);
    }
}

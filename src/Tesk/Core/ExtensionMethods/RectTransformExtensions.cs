using System.Numerics;
using Engine.Drawing;
using Engine.Input;
using Engine.Objects;
using Engine.Ui;

namespace Tesk.Core.ExtensionMethods;

/// <summary>Where a canvas element is tied to its parent.</summary>
public enum AnchorPresets
{
    TopLeft = 0,
    TopCenter = 1,
    TopRight = 2,
    MiddleLeft = 3,
    MiddleCenter = 4,
    MiddleRight = 5,
    BottomLeft = 6,
    BottomCenter = 7,
    BottomRight = 8,

    /// <summary>Leaves the anchors as they are.</summary>
    BottomStretch = 9,
    VertStretchLeft = 10,
    VertStretchRight = 11,
    VertStretchCenter = 12,
    HorStretchTop = 13,
    HorStretchMiddle = 14,
    HorStretchBottom = 15,
    StretchAll = 16,
}

/// <summary>The point of a canvas element that its position means and around which it turns.</summary>
public enum PivotPresets
{
    TopLeft = 0,
    TopCenter = 1,
    TopRight = 2,
    MiddleLeft = 3,
    MiddleCenter = 4,
    MiddleRight = 5,
    BottomLeft = 6,
    BottomCenter = 7,
    BottomRight = 8,
}

/// <summary>Ties canvas elements to their parent by ready anchors and pivots.</summary>
public static class RectTransformExtensions
{
    /// <param name="offsetX">From the anchor to the pivot, in canvas units.</param>
    public static void SetAnchor(this RectTransform rectangle, AnchorPresets preset, int offsetX = 0, int offsetY = 0)
    {
        rectangle.AnchoredPosition = new Vector2(offsetX, offsetY);
        (rectangle.AnchorMin, rectangle.AnchorMax) = preset switch
        {
            <= AnchorPresets.BottomRight => (NinePoint((int)preset), NinePoint((int)preset)),
            AnchorPresets.VertStretchLeft => (new Vector2(0, 0), new Vector2(0, 1)),
            AnchorPresets.VertStretchRight => (new Vector2(1, 0), new Vector2(1, 1)),
            AnchorPresets.VertStretchCenter => (new Vector2(.5f, 0), new Vector2(.5f, 1)),
            AnchorPresets.HorStretchTop => (new Vector2(0, 1), new Vector2(1, 1)),
            AnchorPresets.HorStretchMiddle => (new Vector2(0, .5f), new Vector2(1, .5f)),
            AnchorPresets.HorStretchBottom => (new Vector2(0, 0), new Vector2(1, 0)),
            AnchorPresets.StretchAll => (new Vector2(0, 0), new Vector2(1, 1)),
            _ => (rectangle.AnchorMin, rectangle.AnchorMax),
        };
    }

    public static void SetPivot(this RectTransform rectangle, PivotPresets preset) =>
        rectangle.Pivot = NinePoint((int)preset);

    /// <summary>Puts the corners onto the anchors.</summary>
    public static void ResetOffset(this RectTransform rectangle)
    {
        rectangle.OffsetMin = Vector2.Zero;
        rectangle.OffsetMax = Vector2.Zero;
    }

    /// <summary>Covers the parent exactly.</summary>
    public static void SetToFillParent(this RectTransform? rectangle)
    {
        if (rectangle is null)
            return;

        rectangle.LocalPosition = Vector3.Zero;
        rectangle.LocalScale = Vector3.One;
        rectangle.SetAnchor(AnchorPresets.StretchAll);
        rectangle.ResetOffset();
    }

    /// <summary>Screen pixels from the lower left.</summary>
    public static Rect GetScreenRect(this RectTransform rectangle) => CanvasOf(rectangle).ToScreen(rectangle);

    /// <summary>Screen pixels from the upper left, as far as the upper edge.</summary>
    public static Rect ToScreenSpaceRect(this RectTransform rectangle)
    {
        var rect = rectangle.GetScreenRect();
        return rect with { Y = Screen.Height - rect.Top };
    }

    /// <summary>The screen pixel, from the upper left, of a point that is counted from the element's upper left corner.</summary>
    public static Vector2 PointLocalToScreenSpace(this RectTransform rectangle, Vector2 point)
    {
        var rect = rectangle.ToScreenSpaceRect();
        return rect.Min + point * rect.Size / rectangle.Size;
    }

    /// <summary>The world place of a point that is counted from the element's lower left corner.</summary>
    public static Vector3 PointLocalToWorldSpace(this RectTransform rectangle, Vector3 point) =>
        rectangle.ToWorld(point + new Vector3(rectangle.Rect.Min, 0));

    /// <summary>The same with shares of the element's size.</summary>
    public static Vector3 PointRelativeLocalToWorldSpace(this RectTransform rectangle, Vector3 point) =>
        rectangle.PointLocalToWorldSpace(point * new Vector3(rectangle.Size, 1));

    public static Vector3 GetPivotInWorldSpace(this RectTransform rectangle) => rectangle.Position;

    /// <summary>Moves the pivot and leaves the element where it is. The element needs a size.</summary>
    public static void SetPivotInWorldSpace(this RectTransform rectangle, Vector3 worldPoint)
    {
        var local = rectangle.ToLocal(worldPoint);
        var rect = rectangle.Rect;
        rectangle.Pivot = (new Vector2(local.X, local.Y) - rect.Min) / rect.Size;
        rectangle.Position = worldPoint;
    }

    /// <summary>The canvas above the element, whether it is active or not.</summary>
    internal static Canvas CanvasOf(Transform element) =>
        element.Object.FindAbove<Canvas>(includeInactive: true)
        ?? throw new InvalidOperationException($"'{element.Object.Path}' is on no canvas.");

    // Row by row from the upper left.
    private static Vector2 NinePoint(int index) => new(index % 3 / 2f, 1 - index / 3 / 2f);
}

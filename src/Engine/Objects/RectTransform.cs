using System.Numerics;
using Engine.Drawing;
using Engine.Ui;
using Engine.Ui.Layout;

namespace Engine.Objects;

/// <summary>
/// The place of a canvas element: a rectangle tied to its parent's rectangle by anchors. Nothing is computed until
/// somebody looks.
/// </summary>
public sealed class RectTransform : Transform
{
    private Vector2 _anchorMin = new(.5f);
    private Vector2 _anchorMax = new(.5f);
    private Vector2 _pivot = new(.5f);
    private Vector2 _anchoredPosition;
    private Vector2 _sizeDelta = new(100);
    private float _depth;

    private bool _isRectStale = true;
    private Vector2 _size;
    private Vector2 _anchorPoint;

    internal RectTransform(SceneObject owner) : base(owner)
    {
    }

    /// <summary>Where the lower left corner is tied to the parent, 0 to 1 from its lower left.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => SetShape(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => SetShape(ref _anchorMax, value);
    }

    /// <summary>The point that the position means and that rotation and scale leave in place, 0 to 1.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => SetShape(ref _pivot, value);
    }

    /// <summary>The size beyond the distance of the anchors; with equal anchors the size itself.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => SetShape(ref _sizeDelta, value);
    }

    /// <summary>The pivot, seen from the same point between the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition == value)
                return;

            _anchoredPosition = value;
            MarkMoved();
        }
    }

    /// <summary>The lower left corner, seen from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var change = value - OffsetMin;
            SizeDelta -= change;
            AnchoredPosition += change * (Vector2.One - _pivot);
        }
    }

    /// <summary>The upper right corner, seen from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var change = value - OffsetMax;
            SizeDelta += change;
            AnchoredPosition += change * _pivot;
        }
    }

    /// <summary>The size as it results; setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            RefreshRect();
            return _size;
        }
        set => SizeDelta += value - Size;
    }

    /// <summary>The rectangle in its own units, seen from the pivot.</summary>
    public Rect Rect
    {
        get
        {
            var size = Size;
            return new Rect(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        }
    }

    public override Vector3 LocalPosition
    {
        get
        {
            RefreshRect();
            return new Vector3(_anchorPoint + _anchoredPosition, _depth);
        }
        set
        {
            RefreshRect();
            _depth = value.Z;
            _anchoredPosition = new Vector2(value.X, value.Y) - _anchorPoint;
            MarkMoved();
        }
    }

    /// <summary>The canvas element on this object that has to be placed again after a move.</summary>
    internal Graphic? Graphic { get; set; }

    internal ALayoutGroup? Layout { get; set; }

    internal ContentFitter? Fitter { get; set; }

    /// <summary>The size that the parent's layout gave it.</summary>
    internal Vector2 LaidSize { get; set; }

    /// <summary>The rectangle that the components were told of last.</summary>
    internal Rect? ToldRect { get; set; }

    internal bool IsQueued { get; set; }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        var toWorld = LocalToWorld;
        corners[0] = Vector3.Transform(new Vector3(rect.X, rect.Y, 0), toWorld);
        corners[1] = Vector3.Transform(new Vector3(rect.X, rect.Top, 0), toWorld);
        corners[2] = Vector3.Transform(new Vector3(rect.Right, rect.Top, 0), toWorld);
        corners[3] = Vector3.Transform(new Vector3(rect.Right, rect.Y, 0), toWorld);
    }

    /// <summary>Covers the parent up to a margin.</summary>
    public RectTransform Fill(float margin = 0) => Fill(margin, margin, margin, margin);

    public RectTransform Fill(float left, float bottom, float right, float top)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        (OffsetMin, OffsetMax) = (new Vector2(left, bottom), new Vector2(-right, -top));
        return this;
    }

    /// <summary>Ties the same point of parent and rectangle together: (0, 1) is the upper left of both.</summary>
    public RectTransform Place(Vector2 anchor, Vector2 position, Vector2 size)
    {
        AnchorMin = AnchorMax = Pivot = anchor;
        (AnchoredPosition, SizeDelta) = (position, size);
        return this;
    }

    /// <summary>Changes the pivot and leaves the rectangle where it is.</summary>
    public void MovePivot(Vector2 pivot)
    {
        var shift = new Vector3((pivot - _pivot) * Size, 0) * LocalScale;
        var turned = Vector3.Transform(shift, LocalRotation);
        var place = LocalPosition + turned;
        Pivot = pivot;
        LocalPosition = place;
    }

    internal override void WentStale() => Graphic?.MarkMoved();

    internal override void ParentChanged()
    {
        MarkRectStale();
        MarkMoved();

        // What it has still to do was a matter of the groups above it.
        if (Layout is not null && Object.IsActive)
            Canvases.Current.Layouts.Mark(this);
    }

    internal override void ChildrenChanged()
    {
        if (Object.IsActive)
            Canvases.Current.ChildrenChanged(this);
    }

    internal override void BecameActive() => Canvases.Current.QueueRect(this);

    private void SetShape(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;

        field = value;
        MarkRectStale();
    }

    /// <summary>A stale rectangle has only stale ones below it, as with places.</summary>
    private void MarkRectStale()
    {
        if (_isRectStale)
            return;

        _isRectStale = true;
        MarkMoved();
        if (Object.IsActive)
            Canvases.Current.QueueRect(this);

        foreach (var child in Object.ChildList)
            (child.Transform as RectTransform)?.MarkRectStale();
    }

    private void RefreshRect()
    {
        if (!_isRectStale)
            return;

        var above = (Parent as RectTransform)?.Rect ?? default;
        _size = (_anchorMax - _anchorMin) * above.Size + _sizeDelta;
        _anchorPoint = above.Min + above.Size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
        _isRectStale = false;
    }
}

using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>
/// The quads of one canvas. Graphics that changed but kept their number of quads are written over in place; the list is
/// made anew only when something came, went or changed its texture, mask or length.
/// </summary>
internal sealed class CanvasDrawing(Canvas canvas)
{
    private readonly DrawList _list = new();
    private readonly List<Graphic> _changed = [];
    private readonly List<Mask> _masks = [];
    private List<Graphic> _graphics = [];
    private List<Graphic> _before = [];
    private int _visit;
    private bool _isOrderStale = true;
    private bool _isListStale = true;

    public Canvas Canvas => canvas;

    /// <summary>Back to front, with their masks up to date.</summary>
    public List<Graphic> Graphics
    {
        get
        {
            if (_isOrderStale)
                Collect();

            RefreshMasks();
            return _graphics;
        }
    }

    public void MarkOrderStale() => _isOrderStale = true;

    /// <summary>The canvas lies elsewhere on the screen.</summary>
    public void MarkMoved() => _isListStale = true;

    /// <summary>Has all quads filled again, for another sharpness or other places in the atlas.</summary>
    public void MarkAllChanged()
    {
        _isListStale = true;
        foreach (var graphic in _graphics)
            graphic.State.IsFilled = false;
    }

    public void Queue(Graphic graphic)
    {
        if (graphic.State.IsQueued)
            return;

        graphic.State.IsQueued = true;
        _changed.Add(graphic);
    }

    public void AddTo(DrawList target)
    {
        _ = Graphics;
        WriteChanged();
        if (_isListStale)
            WriteAll();

        target.Add(_list);
    }

    /// <summary>Lets go of all graphics; they may live on under another canvas.</summary>
    public void Clear()
    {
        foreach (var graphic in _graphics)
            Release(graphic);

        _graphics.Clear();
        _changed.Clear();
        _isOrderStale = true;
    }

    private void Collect()
    {
        _isOrderStale = false;
        _isListStale = true;
        _visit++;
        (_before, _graphics) = (_graphics, _before);
        _masks.Clear();
        Visit(canvas.Object, new Surroundings(1, BlocksPointer: true, null));
        foreach (var graphic in _before)
        {
            if (graphic.Drawing == this && graphic.State.Visit != _visit)
                Release(graphic);
        }

        _before.Clear();
    }

    private void Visit(SceneObject at, Surroundings around)
    {
        Graphic? graphic = null;
        Mask? mask = null;
        var components = at.ComponentList;
        for (int i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component is Graphic { Enabled: true } found)
                graphic = found;
            else if (component is Mask { Enabled: true } ownMask)
                mask = ownMask;
            else if (component is CanvasGroup { Enabled: true } group)
                around = around.Inside(group);
            else if (component is Canvas inner && inner != canvas)
            {
                if (!inner.Enabled || inner.DrawsItself)
                    return;

                around = around with { BlocksPointer = around.BlocksPointer && inner.CatchesPointer };
            }
        }

        if (graphic is not null && at.Transform is RectTransform rectangle)
            Take(graphic, rectangle, around);

        if (mask is not null)
        {
            mask.Outer = around.Mask;
            _masks.Add(mask);
            around = around with { Mask = mask };
        }

        var children = at.ChildList;
        for (int i = 0; i < children.Count; i++)
        {
            if (children[i].IsActive)
                Visit(children[i], around);
        }
    }

    private void Take(Graphic graphic, RectTransform rectangle, Surroundings around)
    {
        if (graphic.Drawing != this)
        {
            graphic.Drawing = this;
            graphic.State.IsQueued = false;
            graphic.State.IsFilled = false;
        }

        rectangle.Graphic = graphic;
        ref var state = ref graphic.State;
        (state.Visit, state.Alpha, state.BlocksPointer, state.Mask) = (_visit, around.Alpha, around.BlocksPointer, around.Mask);
        _graphics.Add(graphic);
    }

    private void Release(Graphic graphic)
    {
        if (graphic.Drawing != this)
            return;

        graphic.Drawing = null;
        if (graphic.Object.Transform is RectTransform rectangle && rectangle.Graphic == graphic)
            rectangle.Graphic = null;
    }

    private void RefreshMasks()
    {
        foreach (var mask in _masks)
            _isListStale |= mask.Refresh(canvas, _isListStale);
    }

    private void WriteChanged()
    {
        var worldToScreen = canvas.WorldToScreen;
        foreach (var graphic in _changed)
        {
            graphic.State.IsQueued = false;
            if (_isListStale || graphic.Drawing != this)
                continue;

            graphic.Refill();
            var toScreen = graphic.Transform.LocalToWorld * worldToScreen;
            ref var state = ref graphic.State;
            if (state.Texture != graphic.Texture || state.Material != graphic.Material || state.QuadCount != CountShown(graphic, toScreen))
                _isListStale = true;
            else if (state.QuadCount > 0)
                Write(graphic, toScreen, _list.GetQuads(state.FirstQuad, state.QuadCount));
        }

        _changed.Clear();
    }

    private void WriteAll()
    {
        _isListStale = false;
        _list.Clear();
        var worldToScreen = canvas.WorldToScreen;
        foreach (var graphic in _graphics)
        {
            graphic.Refill();
            var toScreen = graphic.Transform.LocalToWorld * worldToScreen;
            ref var state = ref graphic.State;
            state.Texture = graphic.Texture;
            state.Material = graphic.Material;
            state.QuadCount = CountShown(graphic, toScreen);
            state.FirstQuad = _list.VertexCount / 4;
            if (state.QuadCount > 0)
                Write(graphic, toScreen, _list.AddQuads(state.QuadCount, state.Texture!, state.Material, state.Mask?.Area));
        }
    }

    /// <summary>All quads or none: what is faded out or outside of its mask is left away.</summary>
    private static int CountShown(Graphic graphic, in Matrix4x4 toScreen)
    {
        bool isBehindCamera = toScreen.M44 <= 0;
        if (graphic.Texture is null || graphic.State.Alpha <= 0 || isBehindCamera)
            return 0;

        if (graphic.State.Mask is not { } mask || graphic.Quads.Count == 0)
            return graphic.Quads.Count;

        var min = new Vector2(float.MaxValue);
        var max = new Vector2(float.MinValue);
        foreach (ref var vertex in graphic.Quads.Vertices)
        {
            var seen = Project(vertex.Position, toScreen);
            min = Vector2.Min(min, seen);
            max = Vector2.Max(max, seen);
        }

        return mask.Area.Overlaps(Rect.Between(min, max)) ? graphic.Quads.Count : 0;
    }

    private static void Write(Graphic graphic, in Matrix4x4 toScreen, Span<CanvasVertex> target)
    {
        var tint = new Tint(graphic.Tint, graphic.State.Alpha);
        var source = graphic.Quads.Vertices;
        for (int i = 0; i < target.Length; i++)
        {
            ref var vertex = ref source[i];
            target[i] = new CanvasVertex
            {
                Position = Project(vertex.Position, toScreen), Uv = vertex.Uv, Color = tint.Apply(vertex.Color),
            };
        }
    }

    private static Vector2 Project(Vector2 point, in Matrix4x4 toScreen)
    {
        float x = point.X * toScreen.M11 + point.Y * toScreen.M21 + toScreen.M41;
        float y = point.X * toScreen.M12 + point.Y * toScreen.M22 + toScreen.M42;
        float w = point.X * toScreen.M14 + point.Y * toScreen.M24 + toScreen.M44;
        return new Vector2(x, y) / w;
    }

    /// <summary>What the objects above decide about a graphic.</summary>
    private readonly record struct Surroundings(float Alpha, bool BlocksPointer, Mask? Mask)
    {
        public Surroundings Inside(CanvasGroup group) => group.IgnoresParents
            ? this with { Alpha = group.Alpha, BlocksPointer = group.BlocksPointer }
            : this with { Alpha = Alpha * group.Alpha, BlocksPointer = BlocksPointer && group.BlocksPointer };
    }

    /// <summary>Multiplies premultiplied colours; 256 leaves a part as it is.</summary>
    private readonly struct Tint(Color color, float alpha)
    {
        private readonly uint _red = Part(color.R * color.A * alpha);
        private readonly uint _green = Part(color.G * color.A * alpha);
        private readonly uint _blue = Part(color.B * color.A * alpha);
        private readonly uint _alpha = Part(color.A * alpha);

        public uint Apply(uint color)
        {
            if ((_red & _green & _blue & _alpha) == 256)
                return color;

            return (color & 255) * _red >> 8 | (color >> 8 & 255) * _green >> 8 << 8
                | (color >> 16 & 255) * _blue >> 8 << 16 | (color >> 24) * _alpha >> 8 << 24;
        }

        private static uint Part(float share) => (uint)(Math.Clamp(share, 0, 1) * 256 + .5f);
    }
}

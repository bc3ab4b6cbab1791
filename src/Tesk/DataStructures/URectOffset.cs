namespace Tesk.DataStructures;

/// <summary>Insets from the four sides of a rectangle.</summary>
public sealed class URectOffset
{
    private float _Left;
    private float _Right;
    private float _Top;
    private float _Bottom;

    public URectOffset()
    {
    }

    public URectOffset(float left, float right, float top, float bottom) =>
        (_Left, _Right, _Top, _Bottom) = (left, right, top, bottom);

    public float Left
    {
        get => _Left;
        set => _Left = value;
    }

    public float Right
    {
        get => _Right;
        set => _Right = value;
    }

    public float Top
    {
        get => _Top;
        set => _Top = value;
    }

    public float Bottom
    {
        get => _Bottom;
        set => _Bottom = value;
    }

    public float Horizontal => _Left + _Right;

    public float Vertical => _Top + _Bottom;

    public override string ToString() =>
        FormattableString.Invariant($"RectOffset (l:{_Left} r:{_Right} t:{_Top} b:{_Bottom})");
}

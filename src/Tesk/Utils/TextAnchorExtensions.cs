using Engine.Ui.Layout;

namespace Tesk.Utils;

public enum VerticalAlignment
{
    Top = 0,
    Middle = 1,
    Bottom = 2,
}

public enum HorizontalAlignment
{
    Left = 0,
    Center = 1,
    Right = 2,
}

public static class TextAnchorExtensions
{
    public static VerticalAlignment GetVerticalAlignment(this ChildAlignment anchor) =>
        (VerticalAlignment)((int)anchor / 3);

    public static HorizontalAlignment GetHorizontalAlignment(this ChildAlignment anchor) =>
        (HorizontalAlignment)((int)anchor % 3);
}

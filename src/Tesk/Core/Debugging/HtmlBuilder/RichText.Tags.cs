namespace Tesk.Core.Debugging.HtmlBuilder;

public readonly partial struct RichText
{
    public static readonly RichText EMPTY = new((string?)null);
    public static readonly RichText BOLD = new("<b>", "</b>");
    public static readonly RichText ITALIC = new("<i>", "</i>");
    public static readonly RichText UNDERLINE = new("<u>", "</u>");
    public static readonly RichText STRIKETHROUGH = new("<s>", "</s>");
    public static readonly RichText ROUND_BRACKET = new("(", ")");
    public static readonly RichText CURLY_BRACKET = new("{", "}");
    public static readonly RichText SQUARE_BRACKET = new("[", "]");
    public static readonly RichText ANGLE_BRACKET = new("<", ">");
    public static readonly RichText SPACE = new(" ");
    public static readonly RichText SLASH = new("/");
    public static readonly RichText BACKSLASH = new("\\");
    public static readonly RichText NEW_LINE = new("\n");
    public static readonly RichText TAB = new("\t");

    public static readonly RichText AQUA = Color("#00ffffff");
    public static readonly RichText BLACK = Color("#000000ff");
    public static readonly RichText BLUE = Color("#0000ffff");
    public static readonly RichText BROWN = Color("#a52a2aff");
    public static readonly RichText CYAN = Color("#00ffffff");
    public static readonly RichText DARKBLUE = Color("#0000a0ff");
    public static readonly RichText FUCHSIA = Color("#ff00ffff");
    public static readonly RichText GREEN = Color("#008000ff");
    public static readonly RichText GREY = Color("#808080ff");
    public static readonly RichText LIGHTBLUE = Color("#add8e6ff");
    public static readonly RichText LIME = Color("#00ff00ff");
    public static readonly RichText MAGENTA = Color("#ff00ffff");
    public static readonly RichText MAROON = Color("#800000ff");
    public static readonly RichText NAVY = Color("#000080ff");
    public static readonly RichText OLIVE = Color("#808000ff");
    public static readonly RichText ORANGE = Color("#ffa500ff");
    public static readonly RichText PURPLE = Color("#800080ff");
    public static readonly RichText RED = Color("#ff0000ff");
    public static readonly RichText SILVER = Color("#c0c0c0ff");
    public static readonly RichText TEAL = Color("#008080ff");
    public static readonly RichText WHITE = Color("#ffffffff");
    public static readonly RichText YELLOW = Color("#ffff00ff");
}

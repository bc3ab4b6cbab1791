using Engine.Assets;
using Engine.Drawing;
using Engine.Localization;

namespace Tesk.Localization;

/// <summary>A text in data by the name of its entry, "Table/Entry", and what stands there when it has none.</summary>
public class LocalizedTextField : LocalizedString, IAuthored
{
    public const string UNDEFINED_TERM = "Undefined Term";

    public string _Term = "";
    public string? _FallbackValue;

    public LocalizedTextField()
    {
    }

    public LocalizedTextField(string term)
    {
        Term = term;
    }

    /// <summary>A text that is no such name changes nothing.</summary>
    public string Term
    {
        get => IsEmpty ? "" : $"{Table}/{Entry}";
        set
        {
            int slash = value.IndexOf('/');
            if (slash < 0)
                return;

            _Term = value;
            SetReference(value[..slash], value[(slash + 1)..]);
        }
    }

    public override string ToString() => IsEmpty ? _FallbackValue ?? UNDEFINED_TERM : GetText();

    void IAuthored.AfterRead() => Term = _Term;
}

/// <summary>A text with the colours that its holder may give it.</summary>
public sealed class ColoredLocalizedTextField : LocalizedTextField
{
    public bool _UseColor;
    public Color _Color = Color.White;
    public bool _UseSecondaryColor;
    public Color _SecondaryColor = Color.Black;

    public bool UseColor => _UseColor;

    public Color Color => _Color;

    public bool UseSecondaryColor => _UseSecondaryColor;

    public Color SecondaryColor => _SecondaryColor;
}

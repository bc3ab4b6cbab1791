using Engine.Assets;
using Engine.Drawing;
using Engine.Frames;

namespace Engine.Localization;

/// <summary>A picture that each language has its own of, such as its flag. The entry of a text table names the picture.</summary>
public sealed class LocalizedSprite : IAuthored
{
    private string? _Term;

    public LocalizedSprite()
    {
    }

    public LocalizedSprite(string table, string entry)
    {
        _Term = $"{table}/{entry}";
    }

    /// <summary>Null follows the selected language.</summary>
    public Locale? LocaleOverride { get; set; }

    public bool IsEmpty => string.IsNullOrEmpty(_Term);

    /// <summary>Ready on a later frame, so that a screen full of pictures opens at once; null when the language has none.</summary>
    public async Task<Sprite?> Load()
    {
        var locale = LocaleOverride ?? Locales.Selected;
        await Wait.NextFrame();
        return FindName(locale) is { } name ? Art.Sprite(name) : null;
    }

    bool IAuthored.TryReadShort(string text)
    {
        _Term = text;
        return text.Contains('/');
    }

    void IAuthored.Check(DataReport report, string field)
    {
        foreach (var locale in Locales.Available)
            report.Require(IsEmpty || (FindName(locale) is { } name && Art.Has(name)), field, $"there is no picture '{_Term}' for '{locale}'");
    }

    private string? FindName(Locale locale) =>
        _Term?.Split('/', 2) is [var table, var entry] ? TextTables.Find(table, entry, locale) : null;
}

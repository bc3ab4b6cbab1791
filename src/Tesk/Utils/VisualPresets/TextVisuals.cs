using Engine.Objects;
using Engine.Text;
using Tesk.Localization;
using Tesk.Serialization;

namespace Tesk.Utils.VisualPresets;

/// <summary>Texts that follow the language. Plain ones have the same ids.</summary>
[JsonTypeName("LocalizedStringVisualPreset")]
public sealed class LocalizedStringVisualPreset : AVisualPreset<StringVisualID, LocalizedTextField>
{
    public override int SortOrder => 10;
}

/// <summary>Labels take the text as it is now, labels that follow the language the field itself.</summary>
public sealed class LocalizedStringVisualSwitcher : AVisualSwitcher<Component, StringVisualID>
{
    public override int SortOrder => 10;

    protected override void ApplyValue(Component target, object? value)
    {
        if (value is not LocalizedTextField text)
            return;

        if (target is LocalizedLabel localized)
            localized.SetTerm(text);
        else if (target is Label label)
            label.Text = text;
    }
}

/// <summary>The same for texts of both kinds.</summary>
public sealed class StringVisualSwitcher : AVisualSwitcher<Component, StringVisualID>
{
    public override int SortOrder => 10;

    protected override void ApplyValue(Component target, object? value)
    {
        if (target is LocalizedLabel localized && value is LocalizedTextField text)
            localized.SetTerm(text);
        else if (target is Label label && value is not null)
            label.Text = value.ToString()!;
    }
}

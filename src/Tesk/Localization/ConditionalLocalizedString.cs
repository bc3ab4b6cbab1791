namespace Tesk.Localization;

/// <summary>A text that is written out in data.</summary>
public sealed class ConditionalLocalizedString(string value)
{
    public string _Value = value;

    public ConditionalLocalizedString() : this("")
    {
    }

    public string Value => _Value;

    public override string ToString() => Value;
}

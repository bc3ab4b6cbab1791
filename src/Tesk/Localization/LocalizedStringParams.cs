namespace Tesk.Localization;

/// <summary>What stands in a named place of a text.</summary>
public interface ILocalizedStringParam
{
    string Key { get; }

    string Value { get; }
}

/// <summary>Keeps the name of its place and leaves to each kind what stands there.</summary>
public abstract class ABaseLocalizedStringParam(string key) : ILocalizedStringParam
{
    public string _Key = key;

    public string Key => _Key;

    public abstract string Value { get; }
}

/// <summary>The same text in every language.</summary>
public sealed class StringLocalizedStringParam(string key, string value) : ABaseLocalizedStringParam(key)
{
    public string _Value = value;

    private StringLocalizedStringParam() : this("", "")
    {
    }

    public override string Value => _Value;
}

/// <summary>Another text, in the language that is selected when it is read.</summary>
public sealed class TermLocalizedStringParam(string key, LocalizedTextField localizedString) : ABaseLocalizedStringParam(key)
{
    public LocalizedTextField _LocalizedString = localizedString;

    private TermLocalizedStringParam() : this("", new LocalizedTextField())
    {
    }

    public override string Value => _LocalizedString.ToString();
}

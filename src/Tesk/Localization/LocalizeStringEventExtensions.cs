using Engine.Text;

namespace Tesk.Localization;

/// <summary>Tells the labels that follow the language what to show.</summary>
public static class LocalizeStringEventExtensions
{
    public static void SetTerm(this LocalizedLabel label, string term) => label.Reference = new LocalizedTextField(term);

    /// <summary>The label shows the field itself, with the values that it holds.</summary>
    public static void SetTerm(this LocalizedLabel label, LocalizedTextField field) => label.Reference = field;

    public static void OnLocalize(this LocalizedLabel label) => label.Refresh();

    /// <summary>An active label shows the value at once.</summary>
    public static void SetParameterValue<T>(this LocalizedLabel label, string name, T value, bool refresh = true)
    {
        label.Reference.SetParameterValue(name, value);
        if (refresh)
            label.Refresh();
    }
}

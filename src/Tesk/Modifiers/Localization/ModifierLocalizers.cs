using Engine.Localization;
using Tesk.Modifiers.Templates;
using Tesk.Utils.Formatting;

namespace Tesk.Modifiers.Localization;

/// <summary>Turns a template's value into a word of its description.</summary>
public interface ISimpleModifierLocalizer
{
    string GetLocalizedValue(ISimpleModifierTemplate template);
}

/// <summary>The same for a value that grows by level.</summary>
public interface ILevelableModifierLocalizer
{
    string GetLocalizedValue(ILevelableModifierTemplate template, int level);
}

/// <summary>Writes the template's one value, by the template's own format where no other is chosen.</summary>
public sealed class SimpleModifierLocalizer : ISimpleModifierLocalizer
{
    public ABaseNumberFormatterDefinition? _Formatter;

    public string GetLocalizedValue(ISimpleModifierTemplate template) => template.GetFormattedValue(_Formatter);
}

/// <summary>Shows what all levels up to the asked one give together.</summary>
public sealed class TotalLevelableModifierLocalizer : ILevelableModifierLocalizer
{
    public ABaseNumberFormatterDefinition? _Formatter;

    public string GetLocalizedValue(ILevelableModifierTemplate template, int level) => template.GetFormattedValue(level, _Formatter);
}

/// <summary>Shows only what the asked level adds.</summary>
public sealed class IncrementLevelableModifierLocalizer : ILevelableModifierLocalizer
{
    public ABaseNumberFormatterDefinition? _Formatter;

    public string GetLocalizedValue(ILevelableModifierTemplate template, int level) => template.GetFormattedIncrementValue(level, _Formatter);
}

/// <summary>Shows one level whatever is asked.</summary>
public sealed class ExplicitLevelLevelableModifierLocalizer : ILevelableModifierLocalizer
{
    public int _Level;
    public ABaseNumberFormatterDefinition? _Formatter;

    public string GetLocalizedValue(ILevelableModifierTemplate template, int level) => template.GetFormattedValue(_Level, _Formatter);
}

/// <summary>Fills one named place of a description with a fixed value.</summary>
public sealed class SimpleModifierLocalizerRecord
{
    public string _ParamName = "";
    public ISimpleModifierLocalizer _Localizer = new SimpleModifierLocalizer();

    public void PopulateParams(LocalizedString text, ISimpleModifierTemplate template) =>
        text.SetVariable(_ParamName, _Localizer.GetLocalizedValue(template));
}

/// <summary>Fills one named place of a description with the value at the level that is shown.</summary>
public sealed class LevelableModifierLocalizerRecord
{
    public string _ParamName = "";
    public ILevelableModifierLocalizer _Localizer = new TotalLevelableModifierLocalizer();

    public void PopulateParams(LocalizedString text, ILevelableModifierTemplate template, int level) =>
        text.SetVariable(_ParamName, _Localizer.GetLocalizedValue(template, level));
}

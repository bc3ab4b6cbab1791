using System.Diagnostics.CodeAnalysis;
using Entities.InfoBubbles;
using Tesk.CustomUI.InfoBubbles;
using Tesk.Localization;
using Tesk.Utils.VisualPresets;

namespace Entities.Level.Mutators;

/// <summary>Explains the rule that its badge shows, in the words of the rule's own look.</summary>
public sealed class MutatorInfoBubbleButton : AInfoBubbleButton
{
    private const string TITLE = "rule-title";
    private const string TEXT = "rule-text";

    public MutatorDisplay _Display = null!;

    public override bool TryGetBubbleDefinition([NotNullWhen(true)] out IInfoBubbleDefinition? definition)
    {
        definition = null;
        if (_Display.Mutator?.GetVisuals().First() is not { } look || !TryFind(look, TITLE, out var title))
            return false;

        TryFind(look, TEXT, out var text);
        definition = new SimpleInfoBubbleDefinition { _Template = BubbleTemplates.Simple, _Title = title, _Description = text ?? new LocalizedTextField() };
        return true;
    }

    private static bool TryFind(VisualPresetBundle look, string id, [NotNullWhen(true)] out LocalizedTextField? text)
    {
        text = look.TryGetValueByUniqueID<LocalizedStringVisualPreset>(id, out object? value) ? value as LocalizedTextField : null;
        return text is not null;
    }
}

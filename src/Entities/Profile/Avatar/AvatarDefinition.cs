using Tesk.Saving.DefinitionTranslation;
using Tesk.Utils.VisualPresets;

namespace Entities.Profile.Avatar;

/// <summary>A picture that stands for a player.</summary>
public sealed class AvatarDefinition : SavedDefinition
{
    public VisualPresetBundle _Visuals = new();

    public VisualPresetBundle Visuals => _Visuals;
}

/// <summary>All pictures among which the player chooses.</summary>
public sealed class AvatarDefinitionTranslator : ADefinitionsTranslator<AvatarDefinition, AvatarDefinitionTranslator>;

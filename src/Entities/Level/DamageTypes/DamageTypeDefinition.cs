using Tesk.Saving.DefinitionTranslation;
using Tesk.Utils.VisualPresets;

namespace Entities.Level.DamageTypes;

/// <summary>Kinetic, energy, fire: enemies take some kinds better than others.</summary>
public sealed class DamageTypeDefinition : SavedDefinition
{
    public VisualPresetBundle? _Visual;

    public VisualPresetBundle? Visual => _Visual;
}

public sealed class DamageTypeDefinitionTranslator : ADefinitionsTranslator<DamageTypeDefinition, DamageTypeDefinitionTranslator>;

using Tesk.Saving.DefinitionTranslation;

namespace Entities.Level.Units.Effects;

/// <summary>A kind of effect on units: burning, frozen, regenerating.</summary>
public abstract class AEffectTypeDefinition : SavedDefinition
{
    /// <summary>Null for a kind that the game no longer knows.</summary>
    public abstract AEffectInstance? CreateEffectInstance();

    public abstract AEffectData? CreateDefaultEffectData();
}

/// <summary>A kind of effect with numbers of its own.</summary>
public abstract class AEffectTypeDefinition<TData> : AEffectTypeDefinition where TData : AEffectData, new()
{
    public override AEffectData CreateDefaultEffectData() => new TData();
}

/// <summary>Burning: it takes health every so often.</summary>
public sealed class DamageOverTimeEffectTypeDefinition : AEffectTypeDefinition<DamageOverTimeEffectData>
{
    public override AEffectInstance CreateEffectInstance() => new DamageOverTimeEffectInstance(this);
}

/// <summary>Frost: whoever has it can neither move nor fight.</summary>
public sealed class FreezeEffectTypeDefinition : AEffectTypeDefinition<FreezeEffectData>
{
    public override AEffectInstance CreateEffectInstance() => new FreezeEffectInstance(this);
}

/// <summary>Repair: it gives back health every so often.</summary>
public sealed class HealthRegenEffectTypeDefinition : AEffectTypeDefinition<HealthRegenEffectData>
{
    public override AEffectInstance CreateEffectInstance() => new HealthEffectRegenInstance(this);
}

/// <summary>Stands for a saved effect that no definition carries.</summary>
public sealed class InvalidatedEffectTypeDefinition : AEffectTypeDefinition
{
    public override AEffectInstance? CreateEffectInstance() => null;

    public override AEffectData? CreateDefaultEffectData() => null;
}

/// <summary>All kinds of effects. An unknown id gives one that does nothing.</summary>
public sealed class EffectTypeDefinitions
    : ADefinitionsTranslator<AEffectTypeDefinition, InvalidatedEffectTypeDefinition, EffectTypeDefinitions>;

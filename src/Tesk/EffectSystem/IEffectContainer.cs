using Tesk.DataStructures.PriorityCollections;

namespace Tesk.EffectSystem;

/// <summary>Effects to look at. Each question adds to the list that it is given, or makes one where there is something to tell.</summary>
public interface IReadonlyEffectContainer
{
    event Action<IReadonlyEffectContainer>? OnEffectsUpdatedEvent;

    bool HasEffects { get; }

    PriorityList<IEffect>? GetEffects(PriorityList<IEffect>? found = null);

    bool ContainsEffect<T>() where T : IEffect;

    PriorityList<IEffect>? GetFilteredEffects<T>(PriorityList<IEffect>? found = null) where T : IEffect;

    PriorityList<TBase>? CastFilteredEffects<TFiltered, TBase>(PriorityList<TBase>? found = null, Func<TFiltered, bool>? filter = null)
        where TFiltered : class, IEffect where TBase : IEffect, IComparable<TBase>;

    PriorityList<IEffect>? GetFilteredTriggerEffects<T>(EffectTriggerDefinition trigger, PriorityList<IEffect>? found = null) where T : ITriggerEffect;
}

/// <summary>Effects that come and go one by one.</summary>
public interface IEffectContainer : IReadonlyEffectContainer
{
    void AddEffect(IEffect effect, bool dispatch = true);

    bool RemoveEffect(IEffect effect, bool dispatch = true);
}

/// <summary>Effects that come and go with the containers that hold them.</summary>
public interface IEffectContainerGroup : IReadonlyEffectContainer
{
    void AddEffectContainer(IReadonlyEffectContainer container, bool dispatch = true);

    bool RemoveEffectContainer(IReadonlyEffectContainer container, bool dispatch = true);
}

/// <summary>Owns a list of effects, as a save does.</summary>
public interface IEffectDataContainer
{
    List<IEffect>? EffectsData { get; set; }
}

/// <summary>Something that effects can be given to.</summary>
public interface IHasEffectContainer
{
    IEffectContainer GetEffectContainer();
}

/// <summary>Something whose effects others may read but not change.</summary>
public interface IHasReadonlyEffectContainer
{
    IReadonlyEffectContainer GetEffectContainer();
}

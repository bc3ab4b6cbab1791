using Engine.Frames;
using Entities.Level.Attachments;
using Entities.Level.Saving;
using Entities.Level.Units;
using Entities.Level.Units.Effects;
using Entities.Level.Units.Enemies;

namespace Entities.Level.TargetResolvers;

/// <summary>Draws one of the enemies that count, each as likely as the others.</summary>
public abstract class ARandomEnemyResolver : ITargetResolver
{
    private readonly List<EnemyController> _candidates = [];

    public abstract IUnit? GetTargetByFilter(LevelInstance levelInstance, IAttachmentController owner, Predicate<IUnit>? filter = null);

    /// <param name="levelInstance">The run with its enemies.</param>
    /// <param name="filter">The caller's own rule.</param>
    /// <param name="effect">With an effect only those count that have it, or that have it not.</param>
    /// <param name="isAffected">Which of the two.</param>
    protected IUnit? Draw(LevelInstance levelInstance, Predicate<IUnit>? filter, AEffectTypeDefinition? effect = null, bool isAffected = false)
    {
        for (int i = 0; i < levelInstance.Enemies.Count; i++)
        {
            var enemy = levelInstance.Enemies[i];
            if (enemy.IsTarget(filter) && (effect is null || isAffected == (enemy.EffectsController?.IsEffectActive(effect) == true)))
                _candidates.Add(enemy);
        }

        var drawn = _candidates.Count > 0 ? _candidates[Chance.Range(0, _candidates.Count)] : null;
        _candidates.Clear();
        return drawn;
    }
}

/// <summary>Any of them, whatever effects they have.</summary>
public sealed class RandomEnemyResolver : ARandomEnemyResolver
{
    public override IUnit? GetTargetByFilter(LevelInstance levelInstance, IAttachmentController owner, Predicate<IUnit>? filter = null) =>
        Draw(levelInstance, filter);
}

/// <summary>Looks for enemies with an effect, or for those without.</summary>
public sealed class RandomEnemyWithEffectResolver : ARandomEnemyResolver
{
    public AEffectTypeDefinition? _EffectType;
    public EffectRule _EffectRule;

    public enum EffectRule
    {
        PreferWith = 0,
        PreferWithout = 1,
        OnlyWith = 2,
        OnlyWithout = 3,
    }

    public override IUnit? GetTargetByFilter(LevelInstance levelInstance, IAttachmentController owner, Predicate<IUnit>? filter = null)
    {
        bool wantsAffected = _EffectRule is EffectRule.PreferWith or EffectRule.OnlyWith;
        var found = Draw(levelInstance, filter, _EffectType, wantsAffected);
        return found is null && _EffectRule is EffectRule.PreferWith or EffectRule.PreferWithout
            ? Draw(levelInstance, filter, _EffectType, !wantsAffected)
            : found;
    }
}

using System.Numerics;
using Entities.Level.Attachments;
using Entities.Level.Saving;
using Entities.Level.Units;
using Entities.Level.Units.Enemies;

namespace Entities.Level.TargetResolvers;

/// <summary>The rule by which a weapon picks its next target.</summary>
public interface ITargetResolver
{
    /// <param name="levelInstance">The run with its enemies.</param>
    /// <param name="owner">The weapon that asks.</param>
    /// <param name="filter">Which units count; all when there is none.</param>
    IUnit? GetTargetByFilter(LevelInstance levelInstance, IAttachmentController owner, Predicate<IUnit>? filter = null);
}

/// <summary>Goes through the enemies in the order in which they came and keeps the best.</summary>
public abstract class ABestEnemyResolver : ITargetResolver
{
    public IUnit? GetTargetByFilter(LevelInstance levelInstance, IAttachmentController owner, Predicate<IUnit>? filter = null)
    {
        EnemyController? best = null;
        float bestScore = 0;
        for (int i = 0; i < levelInstance.Enemies.Count; i++)
        {
            var enemy = levelInstance.Enemies[i];
            if (!enemy.IsTarget(filter))
                continue;

            float score = Score(enemy, owner);
            if (best is null || score > bestScore)
                (best, bestScore) = (enemy, score);
        }

        return best;
    }

    /// <summary>The highest wins.</summary>
    protected abstract float Score(EnemyController enemy, IAttachmentController owner);
}

/// <summary>The one nearest to the weapon.</summary>
public sealed class ClosestEnemyResolver : ABestEnemyResolver
{
    protected override float Score(EnemyController enemy, IAttachmentController owner) =>
        -Vector3.DistanceSquared(enemy.Position, owner.Transform.Position);
}

/// <summary>The one with the most health.</summary>
public sealed class StrongestEnemyResolver : ABestEnemyResolver
{
    protected override float Score(EnemyController enemy, IAttachmentController owner) => enemy.CurrentHealth;
}

/// <summary>The one with the smallest share of its health left.</summary>
public sealed class WeakestEnemyResolver : ABestEnemyResolver
{
    protected override float Score(EnemyController enemy, IAttachmentController owner) => -enemy.CurrentHealth / enemy.MaxHealth;
}

/// <summary>For the enemies' own weapons.</summary>
public sealed class PlayerTargetResolver : ITargetResolver
{
    public IUnit? GetTargetByFilter(LevelInstance levelInstance, IAttachmentController owner, Predicate<IUnit>? filter = null) =>
        levelInstance.Player is { } player && filter?.Invoke(player) != false ? player : null;
}

using Engine.Frames;
using Entities.Level;
using Entities.Level.Attacks;
using Entities.Level.Projectiles;
using Entities.Level.Towers;
using Entities.Level.Units;
using Entities.Level.Units.Enemies;

namespace Lab;

/// <summary>An attack as it has reached its target.</summary>
internal sealed record LoggedAttack(IDamageable Target, TowerController? Tower, double BaseDamage)
{
    public double Seconds { get; } = Time.Now;

    /// <summary>Whether the target was only close to the one that was hit, or is burning.</summary>
    public bool IsIndirect { get; init; }

    public bool IsShot { get; init; }

    public bool IsDodge { get; init; }

    /// <summary>The damage with everything that the tower adds, before the enemy resists.</summary>
    public double FullDamage { get; init; }

    /// <summary>What an enemy has lost.</summary>
    public double Damage { get; set; }
}

/// <summary>Records all attacks of a battle.</summary>
internal sealed class AttackLog : IDisposable
{
    private readonly LevelManager _levels;

    public AttackLog(LevelManager levels) => (_levels = levels).RegisterAttackProcessor(Record, int.MaxValue);

    public List<LoggedAttack> Attacks { get; } = [];

    public void Follow(EnemyController enemy) => enemy.HealthChangedSignal.AddListener((previous, current) =>
    {
        if (current < previous)
            Attacks[^1].Damage = previous - current;
    });

    /// <summary>Returns the direct hits of a tower, without the weaker shots that others split into.</summary>
    public IEnumerable<LoggedAttack> FindShots(TowerController tower)
    {
        var hits = Attacks.Where(attack => attack.Tower == tower && !attack.IsIndirect);
        double strongest = hits.Select(static hit => hit.BaseDamage).DefaultIfEmpty().Max();
        return hits.Where(hit => hit.BaseDamage > .99 * strongest);
    }

    /// <summary>Returns the damage of a hit that isn't critical, as long as most of them aren't. 0 if there is no hit.</summary>
    public static double GetNormalDamage(IEnumerable<double> damages)
    {
        double[] sorted = [.. damages.Order()];
        return sorted.Length == 0 ? 0 : sorted[sorted.Length / 4];
    }

    public void Dispose() => _levels.UnregisterAttackProcessor(Record);

    private void Record(AttackProcessingData attack) => Attacks.Add(new LoggedAttack(attack.Target, attack.Source?.ParentTower, attack.BaseDamage)
    {
        IsIndirect = attack.Attacker is null, IsShot = attack.Source is AProjectile, IsDodge = attack.IsDodge, FullDamage = attack.Damage,
    });
}

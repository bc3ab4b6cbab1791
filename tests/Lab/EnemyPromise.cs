using System.Globalization;
using Entities.Level.Attachments;
using Entities.Level.Brains;
using Entities.Level.HitModifiers;
using Entities.Level.Projectiles;
using Entities.Level.Units.Effects;
using Entities.Level.Units.Enemies;

namespace Lab;

/// <summary>What the abilities of enemies have to do, whichever tower they meet.</summary>
internal static class EnemyPromise
{
    private const double TOLERANCE = .15;

    /// <summary>World units. A shot still hits an enemy that has moved less.</summary>
    private const float MIN_ESCAPE = .6f;

    /// <summary>Returns the same for enemies that move, fight and resist in the same way.</summary>
    public static string DescribeAbilities(EnemyDefinition enemy) => string.Join(
        ' ', enemy._BrainModules.Select(static module => module.GetType().Name).Append(enemy.WeaponConfig.GetType().Name)
            .Concat(enemy._Affinities.Select(static affinity => $"{affinity._DamageType!.UniqueID}{affinity._Value > 1}")));

    public static IEnumerable<string> FindBroken(EnemyDefinition enemy, TowerTrial trial)
    {
        var weapon = trial.Tower.Attachment!.BaseConfig as IWeaponConfig;
        bool freezes = weapon?.HitModifiers.OfType<ApplyEffectModifier>().Any(static modifier => modifier._EffectWithData.Data is FreezeEffectData) == true;
        var (fight, alone) = (trial.FightEnemy(enemy, isTowerActive: true), trial.FightEnemy(enemy, isTowerActive: false));
        double weakness = enemy.ScaleDamageByAffinity(1, weapon?.DamageType);
        if (fight.Shots > 0 && !IsClose(fight.Weakness, weakness))
            yield return Describe("fraction of the damage that it takes", fight.Weakness, weakness);

        int left = enemy._BrainModules.OfType<DeathSplitBrainModule>().Sum(static module => module._SpawnPreset.Count);
        if (fight.Left != left)
            yield return Describe("enemies that it leaves behind", fight.Left, left);

        // An enemy that thaws starts to release others from the beginning.
        int released = enemy._BrainModules.OfType<SpawnerBrainModule>().Sum(static module => module._SpawnPresets.Sum(static preset => preset.Count));
        if (fight.Released != released && !freezes)
            yield return Describe("enemies that it releases", fight.Released, released);

        if (freezes ? fight.Harm <= 0 || fight.Harm > alone.Harm * (1 + TOLERANCE) : !IsClose(fight.Harm, alone.Harm))
            yield return Describe("damage to the ship", fight.Harm, alone.Harm);

        if (enemy._BrainModules.OfType<DodgeBrainModule>().FirstOrDefault() is { } dodge && fight.Shots > 0)
        {
            int shots = trial.FightEnemy(enemy, isTowerActive: true, canDodge: false).Shots;
            if (fight.Shots < shots / 2 || (CanEscape(dodge, weapon) && fight.Shots >= shots))
                yield return Describe("hits in spite of its dodging", fight.Shots, shots);
        }
    }

    /// <summary>Beams, guided shots and waves hit in any case.</summary>
    private static bool CanEscape(DodgeBrainModule dodge, IWeaponConfig? weapon) =>
        weapon is IRangedWeaponConfig gun && gun.Projectile.Prototype is SimpleProjectile or SplashDamageProjectile
        && dodge._DodgeSpeed * dodge._DetectorRadius / gun.ProjectileSpeed > MIN_ESCAPE;

    private static bool IsClose(double value, double expected) => Math.Abs(value - expected) <= TOLERANCE * expected;

    private static string Describe(string what, double value, double expected) =>
        string.Create(CultureInfo.InvariantCulture, $"{what}: {value:0.##} instead of {expected:0.##}");
}

using Entities.Level.Brains;
using Entities.Level.Units.Enemies;
using Players;

namespace Lab;

/// <param name="Shots">How often the tower hit the enemy.</param>
/// <param name="Weakness">The fraction of the damage that the enemy took. Above 1 if it is weak against the tower.</param>
/// <param name="Harm">What the enemy did to the ship.</param>
/// <param name="Released">The enemies that it released while it lived.</param>
/// <param name="Left">The enemies that it left behind when it died.</param>
internal sealed record EnemyFight(int Shots, double Weakness, double Harm, int Released, int Left);

/// <summary>Fights against a single enemy, which approaches and fires as usual, but only dies at the end.</summary>
internal sealed partial class TowerTrial
{
    public const int ENEMY_SECONDS = 30;

    private const float ENEMY_DISTANCE = 8;
    private const int MAX_SECONDS_TO_DIE = 30;

    /// <param name="definition">The enemy.</param>
    /// <param name="isTowerActive">Whether the tower takes part.</param>
    /// <param name="canDodge">False to take this ability away.</param>
    public EnemyFight FightEnemy(EnemyDefinition definition, bool isTowerActive, bool canDodge = true)
    {
        BeginBattle();
        Ship.MaxHealth.BaseValue = Ship.MaxShield.BaseValue = LARGE;
        Ship.SetHealth(LARGE);
        using var attacks = new AttackLog(_game.Levels);
        var enemy = Spawn(definition, canDodge, attacks);
        var children = new List<EnemyController>();
        Field.EnemySpawnerController.EnemySpawnedSignal.AddListener(children.Add);
        if (isTowerActive)
            Tower.EnableBehaviour();

        for (int i = 0; i < ENEMY_SECONDS / GameSession.FRAME_SECONDS && enemy.IsAlive; i++)
        {
            _game.StepFrames();
            enemy.HealByPercent(enemy.IsAlive ? 100 : 0);
            foreach (var child in children.Where(static child => child.IsAlive))
                child.Die();
        }

        var hits = attacks.FindShots(Tower).ToList();
        var fight = new EnemyFight(
            hits.Count, hits.Count == 0 ? 1 : AttackLog.GetNormalDamage(hits.Select(static hit => hit.Damage / hit.FullDamage)),
            attacks.Attacks.Where(attack => attack.Target == Ship).Sum(static attack => attack.BaseDamage), 0, 0);

        // What it is just releasing isn't left behind.
        enemy.Brain.GetBrainModule<SpawnerBrainModule>()?._SpawnPresets.Clear();
        _game.StepSeconds(1);
        int released = children.Count;
        Kill(enemy, hasShooter: hits.Count > 0);
        Field.EnemySpawnerController.EnemySpawnedSignal.RemoveListener(children.Add);
        return fight with { Released = released, Left = children.Count - released };
    }

    private EnemyController Spawn(EnemyDefinition definition, bool canDodge, AttackLog attacks)
    {
        var modules = definition._BrainModules;
        definition._BrainModules = modules.FindAll(module => canDodge || module is not DodgeBrainModule);
        var enemy = Spawn(definition.UniqueID, attacks, Tower.Attachment!.Transform.Position.X, ENEMY_DISTANCE);
        definition._BrainModules = modules;
        enemy.MaxHealth.BaseValue = LARGE;
        return enemy;
    }

    /// <summary>Leaves the last shot to the tower, if it can hit the enemy.</summary>
    private void Kill(EnemyController enemy, bool hasShooter)
    {
        enemy.TakeDamage(enemy.CurrentHealth - 1);
        for (int i = 0; hasShooter && enemy.IsAlive && i < MAX_SECONDS_TO_DIE / GameSession.FRAME_SECONDS; i++)
            _game.StepFrames();

        if (enemy.IsAlive)
            enemy.Die();

        _game.StepSeconds(1);
    }
}

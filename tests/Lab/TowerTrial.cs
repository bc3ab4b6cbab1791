using System.Numerics;
using Engine.Assets;
using Engine.Frames;
using Entities.Level;
using Entities.Level.Attachments;
using Entities.Level.Attacks;
using Entities.Level.Board;
using Entities.Level.LevelStates;
using Entities.Level.Towers;
using Entities.Level.Towers.Definitions;
using Entities.Level.Units.Enemies;
using Entities.Level.Units.Player;
using Players;

namespace Lab;

/// <summary>A run with a single active tower, whose fights can be repeated under the same conditions.</summary>
internal sealed partial class TowerTrial : IDisposable
{
    private const string FIXED_TOWER = "twin-gun";

    /// <summary>A tower that does nothing to enemies.</summary>
    private const string NEIGHBOUR = "coin-press";

    /// <summary>Slow and big, so that every shot hits it.</summary>
    private const string TARGET = "overlord";

    private const string SHOOTER = "gunner";
    private const float TARGET_DISTANCE = 3;
    private const float ARRIVAL_SECONDS = 12;

    /// <summary>Enough to tell a chance of 5 % from one of 10 %.</summary>
    private const int ROLLS = 1500;

    private const int CARDS = 450;
    private const int COINS = 1000;
    private const float HIT = 100;

    /// <summary>More than anything in a fight can use up.</summary>
    private const float LARGE = 1e6f;

    private readonly GameSession _game;
    private readonly int _seed;

    public TowerTrial(string id, int seed)
    {
        _game = new GameSession(_seed = seed);
        var random = new Random(seed);
        StagePlayer.SetProgress(stage: 0, profileLevel: 100, towerLevel: random.Next(1, 26), talentLevels: 0);
        Loadouts.Equip([FIXED_TOWER, id]);
        _game.Play();

        // The battle lasts as long as the trial needs it.
        var wave = _game.Level.GetCurrentWave()!;
        wave._Enemies.Clear();
        wave._Duration = LARGE;
        var board = Field.GridController;
        foreach (var tower in board.CurrentTowers.ToArray())
        {
            board.RemoveTower(tower);
            Field.TowerFactory.DestroyTowerController(tower);
        }

        Tower = Place(id, random.Next(1, ATowerDefinition.MAX_TIER + 1), static _ => true);
        for (int i = 0; i < 2; i++)
            Place(NEIGHBOUR, 1, cell => board.GetAdjacentCells(Tower).Contains(cell));
    }

    public TowerController Tower { get; }

    /// <summary>What skills can count. Big towers are next to themselves.</summary>
    public IReadOnlyDictionary<string, int> Board => new Dictionary<string, int>
    {
        ["tower next to it"] = Field.GridController.CurrentTowers.Count - (Tower.TowerInstance!.Definition.Pattern.Offsets.Count > 1 ? 0 : 1),
        ["free cell"] = Field.GridController.CellControllers.Count(static cell => cell is { IsUnlocked: true, IsOccupied: false }),
    };

    private LevelSceneHandler Field => _game.Field;

    private PlayerController Ship => Field.PlayerController;

    public void Dispose() => _game.Dispose();

    /// <summary>Measures everything with the skills and rules that are active at the moment.</summary>
    /// <param name="drawsCards">Whether to count lucky cards as well, which takes longer than all the rest.</param>
    public Dictionary<Stat, double> Fight(bool drawsCards)
    {
        BeginBattle();
        var stats = new Dictionary<Stat, double>
        {
            [Stat.Hull] = Ship.MaxHealth,
            [Stat.ShieldCapacity] = Ship.MaxShield,
            [Stat.Cells] = Field.GridController.CellControllers.Count(static cell => cell.IsUnlocked),
            [Stat.Coins] = _game.Levels.PlayerVariables.PreviewRunCoins([COINS]),
        };
        if (drawsCards)
            stats[Stat.LuckyCards] = MeasureLuck();

        Ship.MaxHealth.BaseValue = Ship.MaxShield.BaseValue = LARGE;
        Ship.Shield = Ship.MaxShield;
        MeasureArrival(stats);
        MeasureTower(stats);
        return stats;
    }

    private void BeginBattle()
    {
        GameRandom.Seed(_seed);
        Field.StateController.SetState(null, immediate: true);
        Ship.MaxHealth.BaseValue = GameplayGlobalData.BasePlayerMaxHealth;
        Ship.MaxShield.BaseValue = GameplayGlobalData.BasePlayerMaxShield;
        Field.StateController.SetState(LevelStateType.Battle, immediate: true);
        foreach (var tower in Field.GridController.CurrentTowers)
            tower.DisableBehaviour();

        _game.StepFrames(2);
    }

    private double MeasureLuck()
    {
        int lucky = 0;
        int total = 0;
        while (total < CARDS)
        {
            Field.DepotController.GenerateDepotContent();
            lucky += Field.DepotController.Towers.Count(static card => card.TowerInstance!.Tier > 1);
            total += Field.DepotController.Towers.Count();
        }

        return (double)lucky / total;
    }

    /// <summary>Enemies arrive and fire at the ship while no tower acts.</summary>
    private void MeasureArrival(Dictionary<Stat, double> stats)
    {
        using var attacks = new AttackLog(_game.Levels);
        var (shooter, target) = (Spawn(SHOOTER, attacks), Spawn(TARGET, attacks));
        target.SetReadyState(false);
        _game.StepSeconds(ARRIVAL_SECONDS);
        stats[Stat.EnemyHull] = target.MaxHealth;

        // No tower has fired. Whatever hits enemies is their own shot, or a burn.
        var hits = attacks.Attacks.Where(attack => attack.Target != Ship).ToLookup(static attack => attack.IsShot);
        stats[Stat.Reflection] = AttackLog.GetNormalDamage(hits[true].Select(static hit => hit.FullDamage));
        stats[Stat.Burning] = hits[false].Sum(static hit => hit.Damage);
        attacks.Attacks.Clear();
        for (int i = 0; i < ROLLS; i++)
            _game.Levels.InitiateAttack(shooter, Ship, new AttackInfo(1, shooter.Weapon, 0, null));

        stats[Stat.Dodges] = attacks.Attacks.Average(static attack => attack.IsDodge ? 1d : 0);
        shooter.Die();
        target.Die();
    }

    private void MeasureTower(Dictionary<Stat, double> stats)
    {
        using var attacks = new AttackLog(_game.Levels);
        var target = Spawn(TARGET, attacks, Tower.Attachment!.Transform.Position.X);
        target.SetReadyState(false);
        target.MaxHealth.BaseValue = LARGE;
        target.HealByPercent(100);
        Ship.SetHealth(1);
        Ship.Shield = 0;
        var boost = Field.BoostAbilityController;
        boost.BoostAbilityRefillRate.BaseValue = 0;
        boost.BoostAbilityActiveDuration.BaseValue = LARGE;
        boost.AddDuration(-LARGE);
        Tower.EnableBehaviour();
        new TowerMeter(_game, Tower, attacks).Measure(stats);
        Tower.DisableBehaviour();
        if (Tower.Attachment is not IWeaponController)
            return;

        attacks.Attacks.Clear();
        for (int i = 0; i < ROLLS; i++)
        {
            target.HealByPercent(100);
            _game.Levels.InitiateAttack(Ship, target, new AttackInfo(HIT, Tower.Attachment, 0, null));
        }

        double normal = AttackLog.GetNormalDamage(attacks.Attacks.Select(static attack => attack.Damage));
        stats[Stat.CriticalHits] = attacks.Attacks.Average(attack => attack.Damage > 1.5 * normal ? 1d : 0);
    }

    private EnemyController Spawn(string id, AttackLog attacks, float x = 0, float distance = TARGET_DISTANCE)
    {
        var position = Ship.GetFrontPosition() with { X = x } + Vector3.UnitZ * distance;
        var enemy = Field.EnemySpawnerController.SpawnEnemy(_game.Level, Assets.Load<EnemyDefinition>($"enemies/{id}"), position, EnemySpawnRank.Normal);
        attacks.Follow(enemy);
        return enemy;
    }

    private TowerController Place(string id, int tier, Predicate<CellController> accepts)
    {
        var board = Field.GridController;
        var tower = Field.TowerFactory.CreateTowerController(Assets.Load<ATowerDefinition>($"towers/{id}").CreateInstance(tier))!;
        return board.CellControllers.Any(cell => accepts(cell) && board.TryPlaceTower(tower, cell))
            ? tower
            : throw new InvalidOperationException($"There is no room for {id}.");
    }
}

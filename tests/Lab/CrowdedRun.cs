using System.Diagnostics;
using System.Numerics;
using Engine.Assets;
using Engine.Frames;
using Entities.Level.Attachments;
using Entities.Level.HitModifiers;
using Entities.Level.LevelStates;
using Entities.Level.Spawning;
using Entities.Level.Towers.Definitions;
using Entities.Level.Units;
using Entities.Level.Units.Enemies;
using Entities.Tests.Run;

namespace Lab;

/// <summary>How long a frame of the whole game takes in a run with few and with many fighters. Nobody dies, so that it stays as full as it is.</summary>
internal static class CrowdedRun
{
    /// <summary>Ten times as many fighters may take so many times as long.</summary>
    private const double MOST_GROWTH = 10;

    private const int BATTLES = 4;
    private const int FRAMES_TO_FILL_FIELD = 900;
    private const int FRAMES = 600;
    private const float ENDLESS_HEALTH = 1e6f;
    private const float WIDTH_OF_FIELD = 7;
    private const int FEW_ENEMIES = 30;
    private const int FEW_TOWERS = 4;
    private const int MANY = 10;

    /// <summary>So slow that a tower has a dozen shots in the air.</summary>
    private const float SHOT_SPEED = 1.3f;

    /// <summary>So small that it hits as many in a thin strip as in the whole field.</summary>
    private const float SPLASH_RADIUS = .3f;

    private static readonly string[] Enemies = ["drone", "dart", "gunner", "brute", "lancer"];
    private static readonly string[] Towers = ["twin-gun", "flak-gun", "rocket-rack", "prism-laser"];

    /// <returns>Whether the time grows no faster than the crowd.</returns>
    public static bool Measure()
    {
        double[] few = NoTimes();
        double[] many = NoTimes();
        for (int i = 0; i < BATTLES; i++)
        {
            Improve(few, FEW_ENEMIES, FEW_TOWERS);
            Improve(many, MANY * FEW_ENEMIES, MANY * FEW_TOWERS);
        }

        double growth = many.Sum() / few.Sum();
        Console.WriteLine($"A frame takes {few.Average():0.000} ms with {FEW_ENEMIES} enemies and {FEW_TOWERS} towers, {many.Average():0.000} ms with ten times as many: {growth:0.0} times as long{(growth <= MOST_GROWTH ? "" : "  over")}");
        return growth <= MOST_GROWTH;

        static double[] NoTimes() => [.. Enumerable.Repeat(double.MaxValue, FRAMES)];
    }

    /// <summary>Each frame counts with its best time, whatever else the machine does.</summary>
    private static void Improve(double[] times, int enemies, int towers)
    {
        using var game = new GameSession();
        game.Play();
        game.Field.StateController.SetState(LevelStateType.Battle, immediate: true);
        game.StepSeconds(1);
        Fill(game, enemies, towers);
        for (int i = 0; i < FRAMES_TO_FILL_FIELD; i++)
            game.Loop.Step(Time.PHYSICS_STEP);

        for (int i = 0; i < times.Length; i++)
        {
            long start = Stopwatch.GetTimestamp();
            game.Loop.Step(Time.PHYSICS_STEP);
            times[i] = Math.Min(times[i], Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
    }

    private static void Fill(GameSession game, int enemies, int towers)
    {
        // A tenth of the fighters fights on a tenth of the width: each shot then flies as far and meets as many.
        float width = WIDTH_OF_FIELD * enemies / (MANY * FEW_ENEMIES);
        game.Field.EnemyBoundsController.XBounds = new Vector2(-width / 2, width / 2);
        MakeEndless(game.Field.PlayerController);
        for (int i = 0; i < enemies; i++)
        {
            var kind = Assets.Load<EnemyDefinition>($"enemies/{Enemies[i % Enemies.Length]}");
            var place = new Vector3((i % 20 / 20f - .5f) * width, .5f, 7 + 5 * i / (float)enemies);
            MakeEndless(game.Field.EnemySpawnerController.SpawnEnemy(game.Level, kind, place, EnemySpawnRank.Normal));
        }

        for (int i = 0; i < towers; i++)
        {
            var kind = Assets.Load<ATowerDefinition>($"towers/{Towers[i % Towers.Length]}");
            var tower = game.Field.TowerFactory.CreateTowerController(kind.CreateInstance(2))!;
            tower.Transform.Position = new Vector3((i % 7 / 7f - .5f) * width, .3f, 4 * i / (float)towers);
            if (tower.Attachment is RangedWeaponController gun)
            {
                gun.ProjectileSpeed.BaseValue = SHOT_SPEED;
                gun.AttackSpeed.BaseValue = 4;
                foreach (var splash in gun.Config!.HitModifiers.OfType<SplashDamageModifier>())
                    splash._Radius = SPLASH_RADIUS;
            }

            tower.EnableBehaviour();
        }
    }

    private static void MakeEndless(ABaseUnitController unit)
    {
        unit.MaxHealth.BaseValue = ENDLESS_HEALTH;
        unit.HealByPercent(100);
    }
}

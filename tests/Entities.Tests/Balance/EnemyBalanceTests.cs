using Engine.Assets;
using Entities.Level;
using Entities.Level.Attachments;
using Entities.Level.Difficulty;
using Entities.Level.Units.Enemies;
using Entities.Modifiers;
using Entities.Modifiers.Attributes;
using Entities.Talents;
using Entities.Tests.Level;

namespace Entities.Tests.Balance;

/// <summary>Where enemies halt and how far they shoot depends on several numbers, which have to fit together.</summary>
public sealed class EnemyBalanceTests : IDisposable
{
    private readonly BattleGame _game = new();

    public EnemyBalanceTests() => _game.Skirmish.Player.isImmortal = true;

    public void Dispose() => _game.Dispose();

    /// <summary>All of them come within range of the towers, and each can reach the ship from where it halts.</summary>
    [Theory]
    [InlineData("drone")]
    [InlineData("drone-veteran")]
    [InlineData("gunner-veteran")]
    [InlineData("cluster-veteran")]
    [InlineData("carrier")]
    [InlineData("brute-giant")]
    [InlineData("overlord-young")]
    public void Enemies_halt_where_they_can_fight(string kind)
    {
        var battle = _game.Skirmish;
        for (int i = 0; i < 9; i++)
            battle.Spawn(kind, x: i % 5 - 2, z: 15);

        _game.StepSeconds(15);
        foreach (var enemy in battle.Level.Enemies.Take(9))
        {
            BalanceAssert.True(enemy.IsTargetable, $"'{kind}' halts at {enemy.Position}, out of the towers' range.");
            bool canHit = ((RangedWeaponController)enemy.Weapon).IsTargetInRange(battle.Player);
            BalanceAssert.True(canHit, $"'{kind}' halts at {enemy.Position}, where its shots don't reach the ship.");
        }
    }

    /// <summary>Otherwise, a single enemy could keep a wave going that was decided long ago.</summary>
    [Theory]
    [InlineData("gunner")]
    [InlineData("gunner-far")]
    [InlineData("gunner-far-veteran")]
    [InlineData("lancer")]
    [InlineData("lancer-far")]
    [InlineData("lancer-far-veteran")]
    [InlineData("lance-lord")]
    [InlineData("overlord")]
    public void Even_the_weapon_with_the_shortest_range_reaches_enemies_where_they_halt(string kind)
    {
        var battle = _game.Skirmish;
        var weapon = (RangedWeaponController)battle.PlaceTower("storm-coil", 1, 3, 1).Attachment!;
        for (int i = 0; i < 5; i++)
            battle.Spawn(kind, x: i - 2, z: 15);

        _game.StepSeconds(15);
        foreach (var enemy in battle.Level.Enemies)
            BalanceAssert.True(weapon.IsTargetInRange(enemy), $"'{kind}' halts at {enemy.Position}, out of the storm coil's range.");
    }

    /// <summary>Otherwise players couldn't see which of them they aim at, or read its health.</summary>
    [Theory]
    [InlineData("overlord")]
    [InlineData("overlord-young")]
    [InlineData("hive-lord")]
    [InlineData("lance-lord")]
    public void Three_bosses_stand_side_by_side_whatever_else_comes(string kind)
    {
        var battle = _game.Skirmish;
        var bosses = new List<EnemyController>();
        for (int i = 0; i < 3; i++)
        {
            bosses.Add(battle.Spawner.SpawnEnemy(battle.Level, Assets.Load<EnemyDefinition>($"enemies/{kind}"), EnemySpawnRank.Boss));
            foreach (string other in new[] { "drone", "brute", "gunner", "drone" })
                battle.Spawner.SpawnEnemy(battle.Level, Assets.Load<EnemyDefinition>($"enemies/{other}"), EnemySpawnRank.Normal);

            _game.StepSeconds(3);
        }

        _game.StepSeconds(6);
        float[] positions = [.. bosses.Select(static boss => boss.Position.X).Order()];
        BalanceAssert.True(
            positions[1] - positions[0] > 1.2f && positions[2] - positions[1] > 1.2f,
            $"Three of '{kind}' stand so close together that they overlap: {string.Join(' ', positions)}.");
    }

    /// <summary>Otherwise, a few of them could destroy an unharmed ship before the player can react.</summary>
    /// <param name="stage">Starting at 1.</param>
    /// <param name="talentLevel">That of hull plating and shield cells when players reach the stage.</param>
    [Theory]
    [InlineData(100, 6)]
    [InlineData(190, 10)]
    [InlineData(300, 23)]
    [InlineData(450, 30)]
    public void No_hit_takes_a_third_of_the_ship(int stage, int talentLevel)
    {
        float ship = GameplayGlobalData.BasePlayerMaxHealth * GetBonus("plating") + GameplayGlobalData.BasePlayerMaxShield * GetBonus("capacitors");
        var difficulty = WorldLevelDifficultyScalingPreset.Instance.GetModifiersForStageIndex(stage - 1).GetCurrentModifiers();
        float growth = 1 + difficulty.OfType<DamageModifier>().Single().Value / 100;
        foreach (var enemy in Assets.All<EnemyDefinition>())
        {
            Assert.True(enemy.TryGetAttributeValue(AttributeDefinition.Damage!, out var damage));
            float share = (float)damage * growth / ship;
            BalanceAssert.True(share < 1 / 3f, $"In stage {stage}, a hit of '{enemy.name}' takes {share:P0} of the hull and the shield.");
        }

        float GetBonus(string talent) => 1 + Assets.Load<TalentDefinition>($"talents/{talent}")._Modifier.GetLevelValue<float>(talentLevel) / 100;
    }

    /// <summary>Out of sight, players couldn't tell why the wave doesn't end.</summary>
    [Fact]
    public void Enemies_that_approach_in_a_curve_stay_in_sight()
    {
        var battle = _game.Skirmish;
        var lancer = Assets.Load<EnemyDefinition>("enemies/lancer");
        for (int i = 0; i < 40; i++)
            battle.Field.EnemySpawnerController.SpawnEnemy(battle.Level, lancer, EnemySpawnRank.Normal);

        _game.StepSeconds(5);
        foreach (var enemy in battle.Level.Enemies)
            BalanceAssert.True(enemy.Position.X is >= -3.4f and <= 3.4f, $"A lancer leaves the screen at {enemy.Position}.");
    }
}

using System.Text.Json;
using Entities.Level;
using Entities.Level.Collection;
using Entities.Level.LevelStates;
using Entities.Level.Statistics;
using Entities.Level.Towers;
using Entities.Level.Towers.Definitions;
using Players;
using Tesk.Core.GlobalManager;

namespace Lab;

/// <summary>Measures whether the power of weapons tells how much damage they deal.</summary>
internal static class TowerPower
{
    public const string WORKER = "power-runs";

    private const string FIRST_WEAPON = "twin-gun";
    private const int OTHER_WEAPON_COUNT = 4;
    private const int STAGES_PER_DAY = 8;
    private const int SEEDS_PER_WORKER = 5;

    /// <summary>For the same power, a weapon may deal this many times the damage of another.</summary>
    private const double MAX_DIFFERENCE = 2;

    /// <summary>For some days, how far a regular player is then. The towers and talents are levels.</summary>
    private static readonly Dictionary<int, (int Stage, int Profile, int Towers, int Talents)> Progress =
        new() { [1] = (9, 6, 7, 6), [10] = (53, 30, 20, 26), [30] = (128, 71, 32, 55), [78] = (263, 143, 58, 101) };

    /// <returns>Whether the differences are small enough.</returns>
    public static async Task<bool> Compare((int First, int Last) seeds)
    {
        bool isFair = true;
        foreach (int day in Progress.Keys)
        {
            var records = await Task.WhenAll(
                Enumerable.Range(seeds.First, seeds.Last - seeds.First + 1).Chunk(SEEDS_PER_WORKER)
                    .Select(chunk => ChildProcess.Run<Record>(WORKER, $"{day}", "--seeds", $"{chunk[0]}-{chunk[^1]}")));
            var weapons = records.SelectMany(static records => records).GroupBy(static record => record.Weapon).OrderByDescending(GetRatio).ToList();
            double difference = GetRatio(weapons[0]) / GetRatio(weapons[^1]);
            Console.WriteLine($"day {day}: for the same power, the first deals {difference:0.0} times as much as the last (damage per second / power)");
            foreach (var weapon in weapons)
            {
                var tiers = weapon.GroupBy(static record => (record.Tier, record.Power)).OrderBy(static tier => tier.Key.Tier)
                    .Select(static tier => $"{GetRatio(tier) * tier.Key.Power:0} / {tier.Key.Power}");
                Console.WriteLine($"{weapon.Key,-12} {GetRatio(weapon):0.00} ± {GetError(weapon):0.00} ({string.Join(", ", tiers)})");
            }

            isFair &= difference <= MAX_DIFFERENCE;
        }

        return isFair;
    }

    /// <summary>Plays a run for each seed, with different weapons, and reports what they dealt as lines of JSON.</summary>
    public static void Play(int day, (int First, int Last) seeds)
    {
        var (stage, profile, towers, talents) = Progress[day];
        for (int seed = seeds.First; seed <= seeds.Last; seed++)
        {
            using var game = new GameSession(seed);
            StagePlayer.SetProgress(stage - 1 - seed % STAGES_PER_DAY, profile, towers, talents);

            // The frost horn is there to freeze, not to deal damage.
            string[] weapons =
            [
                .. AGame.Require<LoadoutManager>().AllTowers
                    .Where(tower => tower.TowerType == TowerType.Offensive && tower.UnlockProfileLevel <= profile)
                    .Select(static tower => tower.UniqueID).Except([FIRST_WEAPON, "frost-horn"]),
            ];
            new Random(seed).Shuffle(weapons);
            Loadouts.Equip([FIRST_WEAPON, "shield-dome", "repair-node", .. weapons.Take(OTHER_WEAPON_COUNT)]);
            game.Play();
            foreach (var record in Play(game, seed))
                Console.WriteLine(JsonSerializer.Serialize(record));
        }
    }

    private static IEnumerable<Record> Play(GameSession game, int seed)
    {
        var records = new Dictionary<(ATowerDefinition, int Tier), Record>();
        TowerInstance? attacker = null;
        AGame.Require<LevelManager>().RegisterAttackProcessor(attack => attacker = attack.Source?.ParentTower?.TowerInstance, int.MaxValue);
        AGame.Require<LevelAnalyticsController>().TowerDamageUpdated.AddListener((_, damage) => GetRecord(attacker!).Damage += damage);
        var bot = new RunBot(game, BotSkill.Sensible);
        bot.PlayToTheEnd(CountSeconds, () => Loadouts.ArrangeTowers(game, bot));
        return records.Values;

        void CountSeconds()
        {
            if (game.Phase != LevelStateType.Battle)
                return;

            foreach (var tower in game.Field.GridController.CurrentTowers.Where(static tower => tower.TowerType == TowerType.Offensive))
                GetRecord(tower.TowerInstance!).Seconds += GameSession.FRAME_SECONDS;
        }

        Record GetRecord(TowerInstance tower)
        {
            var (definition, tier) = (tower.Definition, tower.Tier);
            if (!records.TryGetValue((definition, tier), out var record))
                records[(definition, tier)] = record = new Record(seed, definition.UniqueID, tier, definition.GetItemPower(tier));

            return record;
        }
    }

    private static double GetRatio(IEnumerable<Record> records) =>
        records.Sum(static record => record.Damage) / records.Sum(static record => record.Power * record.Seconds);

    /// <summary>Returns the standard error of the ratio.</summary>
    private static double GetError(IEnumerable<Record> records)
    {
        double ratio = GetRatio(records);
        var deviations = records.GroupBy(static record => record.Seed)
            .Select(run => run.Sum(record => record.Damage - ratio * record.Power * record.Seconds));
        return Math.Sqrt(deviations.Sum(static deviation => deviation * deviation)) / records.Sum(static record => record.Power * record.Seconds);
    }

    /// <summary>What all towers of a kind and tier did in a run.</summary>
    private sealed record Record(int Seed, string Weapon, int Tier, int Power)
    {
        /// <summary>The time they spent in battles, added up.</summary>
        public double Seconds { get; set; }

        public double Damage { get; set; }
    }
}

using System.Globalization;
using System.Text.Json;
using Engine.Assets;
using Entities.Level.Collection;
using Entities.Level.Mutators;
using Entities.Level.Skills;
using Entities.Level.Towers.Definitions;
using Entities.Level.Units.Enemies;
using Tesk.Core.GlobalManager;
using Tesk.Localization;
using Tesk.Utils.VisualPresets;

namespace Lab;

/// <summary>Fights with and without each skill, rule and enemy, to check that every tower gets what the texts promise.</summary>
internal static class Pairs
{
    public const string WORKER = "pairs-of-tower";

    /// <summary>How much of what a text promises has to happen.</summary>
    private const double MIN_KEPT = .75;
    private const double MAX_KEPT = 1.33;

    /// <summary>For numbers that nothing promises to change.</summary>
    private const double MAX_SIDE_EFFECT = .03;

    /// <returns>Whether all pairs do what they promise.</returns>
    public static async Task<bool> Try((int First, int Last) seeds)
    {
        var trials = await Task.WhenAll(
            from seed in Enumerable.Range(seeds.First, seeds.Last - seeds.First + 1)
            from tower in Assets.All<ATowerDefinition>()
            select ChildProcess.Run<Report>(WORKER, tower.UniqueID, "--seeds", $"{seed}"));
        var reports = trials.SelectMany(static trial => trial).ToList();
        string[] findings = [.. reports.SelectMany(static report => report.Findings)];
        foreach (string finding in findings)
            Console.WriteLine(finding);

        Console.WriteLine($"{reports.Sum(static report => report.PairCount)} pairs tried, {findings.Length} findings");
        return findings.Length == 0;
    }

    /// <summary>Tries everything with a tower and reports the result as a line of JSON.</summary>
    public static void TryTower(string id, int seed)
    {
        using var trial = new TowerTrial(id, seed);
        var tower = trial.Tower.TowerInstance!;
        var usual = trial.Fight(drawsCards: true);
        (string Name, IEnumerable<string> Faults)[] pairs = [.. TrySkills(trial, usual, seed), .. TryRules(trial, usual), .. TryEnemies(trial, seed)];
        string description = $"{id} of level {tower.Definition.CurrentLevel} and tier {tower.Tier}, seed {seed}";
        string[] findings = [.. pairs.SelectMany(pair => pair.Faults.Select(fault => $"{pair.Name} with {description}: {fault}"))];
        Console.WriteLine(JsonSerializer.Serialize(new Report(pairs.Length, findings)));
    }

    private static IEnumerable<(string Name, IEnumerable<string> Faults)> TrySkills(TowerTrial trial, Dictionary<Stat, double> usual, int seed)
    {
        var skills = AGame.Require<SkillManager>();
        foreach (var skill in SkillDefinitionsTranslator.Instance.GetDefinitions())
        {
            bool isOffered = skill.CanGenerate;
            int level = 1 + seed % skill.MaxLevel;
            for (int i = 0; i < level; i++)
                skills.AddSkill(skill);

            string text = skill.Describe(level).GetText();
            var promises = TextPromise.Read(text, trial.Board);
            yield return (skill.UniqueID, [.. FindBrokenPromises(text, promises, trial, usual), .. CheckOffer(promises, isOffered)]);
            skills.ResetState();
        }
    }

    private static IEnumerable<(string Name, IEnumerable<string> Faults)> TryRules(TowerTrial trial, Dictionary<Stat, double> usual)
    {
        var rules = AGame.Require<LevelMutatorManager>();
        foreach (var rule in Assets.All<ALevelMutator>())
        {
            rules.AddMutator(rule);
            string text = rule.GetVisuals().First().FindValue<LocalizedTextField>("rule-text")!.GetText();
            yield return (rule.UniqueID, [.. FindBrokenPromises(text, TextPromise.Read(text, trial.Board), trial, usual)]);
            rules.ClearMutators();
        }
    }

    private static IEnumerable<string> FindBrokenPromises(string text, TextPromise[] promises, TowerTrial trial, Dictionary<Stat, double> usual)
    {
        if (promises.Length == 0)
            yield return $"no row of {nameof(TextPromise)} knows the text '{text}'";

        foreach (var (stat, actual) in trial.Fight(drawsCards: Array.Exists(promises, static promise => promise.Stat == Stat.LuckyCards)))
        {
            double value = usual[stat];

            // Neither of these can change without the other.
            if (stat is Stat.Rate or Stat.Recharge && Array.Exists(promises, promise => promise.Stat != stat && promise.Stat is Stat.Rate or Stat.Recharge))
                continue;

            var promised = Array.Find(promises, promise => promise.Stat == stat && promise.IsAbout(trial.Tower.TowerInstance!.Definition));
            double expected = promised?.GetExpected(value) ?? value;
            double change = actual - value;
            bool isKept = expected == value ? Math.Abs(change) <= MAX_SIDE_EFFECT * Math.Max(value, 1)
                : double.IsInfinity(expected) ? change > 0
                : change / (expected - value) is >= MIN_KEPT and <= MAX_KEPT;
            if (!isKept)
                yield return string.Create(
                    CultureInfo.InvariantCulture, $"'{text}', but {stat} changes from {value:0.###} to {actual:0.###} instead of {expected:0.###}");
        }
    }

    private static IEnumerable<string> CheckOffer(TextPromise[] promises, bool isOffered)
    {
        var towers = AGame.Require<LoadoutManager>().EquippedTowers;
        bool isAboutTowers = promises.Length > 0 && Array.TrueForAll(promises, static promise => promise.Towers is not null);
        if (isAboutTowers && isOffered != Array.Exists(promises, promise => towers.Any(promise.IsAbout)))
            yield return isOffered ? "it is offered, but no tower can use it" : "it isn't offered, but a tower could use it";
    }

    /// <summary>Tries one of the enemies that have the same abilities.</summary>
    private static IEnumerable<(string Name, IEnumerable<string> Faults)> TryEnemies(TowerTrial trial, int seed) =>
        from enemies in Assets.All<EnemyDefinition>().GroupBy(EnemyPromise.DescribeAbilities)
        let enemy = enemies.ElementAt(seed % enemies.Count())
        select (enemy.UniqueID, EnemyPromise.FindBroken(enemy, trial));

    private sealed record Report(int PairCount, string[] Findings);
}

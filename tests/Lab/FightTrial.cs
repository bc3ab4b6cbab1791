using System.Text.Json;
using Players;

namespace Lab;

/// <summary>Fights with a saved game, and shows how close each fight was.</summary>
internal static class FightTrial
{
    public const string WORKER = "fight";

    /// <param name="seeds">Each plays in a process of its own.</param>
    /// <param name="options">The save and the stages.</param>
    public static async Task Compare((int First, int Last) seeds, string[] options)
    {
        var players = Enumerable.Range(seeds.First, seeds.Last - seeds.First + 1);
        var results = await Task.WhenAll(players.Select(seed => ChildProcess.Run<Fight>([WORKER, "--seeds", $"{seed}", .. options])));
        Fight[] fights = [.. results.SelectMany(static fights => fights).OrderBy(static fight => fight.Stage)];
        Console.WriteLine("stage  result  wave  minutes  lowest hull  seconds from 80 %  damage in these seconds / lowest hull in each wave");
        foreach (var fight in fights)
            Print(fight);

        double[] falls = [.. fights.Where(static fight => !fight.IsWon).Select(static fight => fight.Seconds).OfType<double>().Order()];
        Console.WriteLine($"{fights.Count(static fight => fight.IsWon)} of {fights.Length} won; seconds of each fall: {string.Join(", ", falls.Select(static fall => $"{fall:0.0}"))}");
    }

    /// <summary>Plays each stage once, and reports the fights as lines of JSON.</summary>
    /// <param name="save">A folder, which stays as it is.</param>
    public static void Play(string save, (int First, int Last) stages, int seed)
    {
        for (int stage = stages.First; stage <= stages.Last; stage++)
        {
            string folder = Folders.Copy(save, Directory.CreateTempSubdirectory("fight-").FullName);
            using (var game = new GameSession(seed, saveFolder: folder))
                Console.WriteLine(JsonSerializer.Serialize(new RegularPlayer(game, seed, isPaying: false).TryStage(stage)));

            Directory.Delete(folder, recursive: true);
        }
    }

    private static void Print(Fight fight)
    {
        string result = fight.IsWon ? "won" : "lost";
        string waves = string.Join(' ', fight.Waves.Select(static wave => $"{100 * wave.LowestHull:0}"));
        Console.WriteLine(
            $"{fight.Stage,5}  {result,-6}  {fight.Wave,4}  {fight.Minutes,7:0.0}  {fight.LowestHull,11:P0}  {fight.Seconds,17:0.0}  {fight.Killers} / {waves}");
    }
}

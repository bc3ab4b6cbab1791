using Entities.Tests.Run;

namespace Lab;

/// <summary>What players of middling skill meet in their first hours, as the mean of several.</summary>
internal static class FirstHours
{
    private const int STEP_MINUTES = 10;

    public static void Play((int First, int Last) seeds, int minutes, int minutesADay)
    {
        var all = new List<Newcomer>();
        for (int seed = seeds.First; seed <= seeds.Last; seed++)
        {
            using var game = new GameSession(seed);
            var newcomer = new Newcomer(game, seed, minutesADay);
            newcomer.PlayFor(minutes, STEP_MINUTES);
            all.Add(newcomer);
        }

        Console.WriteLine("minute  runs  won  stages  level  towers' level  talents  bought  coins  gems  energy  pass");
        for (int row = 0; row * STEP_MINUTES < minutes; row++)
        {
            double[] means = [.. all[0].Rows[row].Select((_, column) => all.Average(newcomer => newcomer.Rows[row][column]))];
            Console.WriteLine(
                $"{(row + 1) * STEP_MINUTES,6}  {means[0],4:0.0} {means[1],4:0.0}  {means[2],6:0.0}  {means[3],5:0.0}  {means[4],13:0.0}  {means[5],7:0.0}  {means[6],6:0.0}  {means[7],5:0}  {means[8],4:0}  {means[9],6:0}  {means[10],4:0}");
        }

        foreach (var newcomer in all)
            Console.WriteLine($"{newcomer.News}\n  longest time without anything new: {newcomer.LongestCalm(minutes):0.0} minutes; lowest energy {newcomer.LowestEnergy}; stopped by energy {newcomer.Stops} times");
    }
}

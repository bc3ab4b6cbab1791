using Entities.Tests.Adverts;
using Players;
using Xunit.Abstractions;

namespace Entities.Tests.Balance;

/// <summary>Players accept adverts that they didn't ask for only if there are few of them.</summary>
public sealed class AdvertBalanceTests(ITestOutputHelper output)
{
    private const int RUNS = 50;

    [Fact]
    public void Adverts_appear_rarely_after_runs_and_never_after_the_first_ones()
    {
        using var game = new GameSession(seed: 3);
        var runsWithAdvert = AdvertPolicyTests.Play(game, RUNS);
        string finding = $"Adverts appear after {runsWithAdvert.Count} of {RUNS} runs: {string.Join(", ", runsWithAdvert)}.";
        output.WriteLine(finding);
        BalanceAssert.True(runsWithAdvert.Count is >= 3 and <= RUNS / 5, finding);
        BalanceAssert.True(runsWithAdvert[0] > AdvertPolicyTests.FIRST_RUNS, finding);
        BalanceAssert.True(runsWithAdvert.Zip(runsWithAdvert.Skip(1)).All(static pair => pair.Second - pair.First >= 3), finding);
    }
}

using Players;

namespace Entities.Tests.Keeping;

/// <summary>Short forms of "kills" and "clocks" of tests/Lab.</summary>
public sealed class KeepingTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Nothing_is_lost_or_comes_twice_when_the_power_goes(int seed)
    {
        var cuts = PowerCuts.Try(seed, 12);
        Assert.True(cuts.Faults.Count == 0, string.Join('\n', cuts.Faults));
    }

    [Fact]
    public void Nothing_is_lost_or_comes_twice_when_the_clock_is_wrong_and_right_again()
    {
        using var trips = new ClockTrips(seed: 2);
        while (trips.WrongStarts < 16)
            trips.Travel();

        Assert.True(trips.Faults.Count == 0, string.Join('\n', trips.Faults));
        Assert.True(!trips.Errors.Any(), string.Join('\n', trips.Errors));
    }
}

using Players.Exploring;

namespace Entities.Tests.Exploring;

/// <summary>A short version of "explore time" of tests/Lab.</summary>
public sealed class TimeWorldTests
{
    /// <summary>Each of these sequences once failed.</summary>
    [Theory]
    [InlineData("daylight saving begins")]
    [InlineData("the challenge ends, the clock is set 40 days back")]
    [InlineData("the clock is set a day ahead, the clock is corrected")]
    [InlineData("the clock is set 40 days ahead, the clock is corrected")]
    [InlineData("the player fights at lent speed, the clock is set an hour back")]
    [InlineData("the player fights at lent speed, daylight saving begins")]
    [InlineData("the game starts with a clock a year behind, the season ends")]
    [InlineData("an update shortens the seasons, the game starts with a clock 20 days ahead, the computer sleeps for a month")]
    [InlineData("the game starts with a clock 20 days behind, an update shortens the seasons, the clock is corrected")]
    public void Everything_ends_in_time_and_nothing_is_lost(string events) => AssertNoFault(events.Split(Explorer.SEPARATOR));

    /// <summary>Plays each event once.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Many_events_in_a_row_do_no_harm_either(int first)
    {
        string[] events;
        using (var world = new TimeWorld())
            events = [.. world.Events.Where((_, index) => index % 4 == first)];

        AssertNoFault(events);
    }

    private static void AssertNoFault(IEnumerable<string> events) =>
        Assert.Null(new Explorer(static () => new TimeWorld()).Replay([.. events, TimeWorld.ENDING]));
}

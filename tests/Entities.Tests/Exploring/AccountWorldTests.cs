using Players.Exploring;

namespace Entities.Tests.Exploring;

public sealed class AccountWorldTests
{
    /// <summary><c>Lab explore account</c> plays longer sequences.</summary>
    [Fact]
    public void A_game_on_several_devices_survives_every_short_order_of_events()
    {
        var explorer = new Explorer(static () => new AccountWorld()) { ThreadCount = 1 };
        explorer.Explore(depth: 4, TimeSpan.FromMinutes(1));
        Assert.Empty(explorer.Faults);
        Assert.InRange(explorer.StateCount, 1000, int.MaxValue);
    }

    /// <summary>Faults that need more events than are played above.</summary>
    [Theory]
    [InlineData("Two devices share a slow drive, B gets another name, A gets another name, B uploads", "always keeps the game at hand")]
    [InlineData("Two devices share a server, A buys gems, A uploads, A stops, B wins, B gives its files to A", "takes a game and then keeps one")]
    [InlineData("One of two devices was updated, A pays, B wins, B uploads", "always takes the other game")]
    [InlineData(
        "Two devices share a slow drive, A wins, A uploads, B wins, B uploads, B stops, A gives its files to B, B gives its account file to A, B starts,"
        + " B keeps its game", "takes a game and then keeps one")]
    public void A_game_on_several_devices_survives_this_order_of_events(string events, string ending) =>
        Assert.Null(new Explorer(static () => new AccountWorld()).Replay([.. events.Split(Explorer.SEPARATOR), "In the end the player " + ending]));
}

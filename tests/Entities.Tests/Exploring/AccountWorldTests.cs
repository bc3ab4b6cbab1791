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

    /// <summary>Each of these was a fault that needed more events than are played above.</summary>
    [Theory]
    [InlineData("Two devices share a slow drive, B gets another name, A gets another name, B uploads", "always keeps the game at hand")]
    [InlineData("Two devices share a server, A buys gems, A uploads, A stops, B wins, B gives its files to A", "takes a game and then keeps one")]
    public void Known_faults_stay_away(string events, string ending) =>
        Assert.Null(new Explorer(static () => new AccountWorld()).Replay([.. events.Split(Explorer.SEPARATOR), "In the end the player " + ending]));
}

using Players.Exploring;

namespace Entities.Tests.Exploring;

/// <summary>A short version of "explore purchases" of tests/Lab.</summary>
public sealed class PurchaseWorldTests
{
    [Fact]
    public void Purchases_hold_whatever_happens()
    {
        // A process can only run one game at a time.
        var explorer = new Explorer(static () => new PurchaseWorld()) { ThreadCount = 1 };
        explorer.Explore(depth: 1, TimeSpan.FromSeconds(10));
        Assert.True(explorer.Faults.Count == 0, string.Join('\n', explorer.Faults));
    }

    /// <summary>Each of these sequences once failed.</summary>
    [Theory]
    [InlineData("counters start to fail, gems are bought")]
    [InlineData("labels of towers start to fail, parts are bought with gems")]
    [InlineData("parts can't be granted until the next start, a pack is bought")]
    public void Purchases_hold_in_this_order_of_events(string events) =>
        Assert.Null(new Explorer(static () => new PurchaseWorld()).Replay([.. events.Split(Explorer.SEPARATOR), PurchaseWorld.ENDING]));
}

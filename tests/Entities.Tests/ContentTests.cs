using Engine.Assets;
using Engine.Localization;
using Testing;

namespace Entities.Tests;

public sealed class ContentTests
{
    [Fact]
    public void All_data_is_right_and_all_texts_are_translated()
    {
        using var game = new HeadlessGame();
        Assert.Empty(Assets.CheckAll().Faults.Concat(TextTables.FindMissing()));
        Assert.Empty(game.Errors);
    }
}

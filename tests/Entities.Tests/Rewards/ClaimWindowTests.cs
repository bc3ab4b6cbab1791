using Engine.Input;
using Entities.Economy;
using Entities.Rewards.Claiming;
using Entities.Rewards.Reveal;
using Entities.Tests.Run;
using Tesk.CurrencySystem.Definitions;
using Tesk.Rewards;
using Tesk.Rewards.CurrencyRewards;

namespace Entities.Tests.Rewards;

public sealed class ClaimWindowTests
{
    /// <summary>What the player sees after each tap. "-" is the end.</summary>
    [Theory]
    [InlineData(3, ClaimWindowBehavior.ShowBoth, "2 left, 1 left, 0 left, Summary, -")]
    [InlineData(1, ClaimWindowBehavior.ShowBoth, "0 left, -")]
    [InlineData(2, ClaimWindowBehavior.ShowOnlyPopup, "1 left, 0 left, -")]
    [InlineData(1, ClaimWindowBehavior.ShowOnlyPopup, "0 left, -")]
    [InlineData(3, ClaimWindowBehavior.ShowOnlySummary, "Summary, -")]
    [InlineData(1, ClaimWindowBehavior.ShowOnlySummary, "Detailed, -")]
    [InlineData(0, ClaimWindowBehavior.ShowBoth, "-")]
    public void Taps_lead_through_the_rewards(int rewards, ClaimWindowBehavior behavior, string expected)
    {
        using var game = new GameSession();
        Claim(rewards, behavior);
        var seen = new List<string>();
        while (true)
        {
            game.StepSeconds(3);
            seen.Add(Describe());
            if (seen[^1] == "-")
                break;

            new ScriptedPointer().Click("Tap");
        }

        Assert.Equal(expected, string.Join(", ", seen));
    }

    [Fact]
    public void A_tap_before_the_reward_is_out_only_ends_the_waiting()
    {
        using var game = new GameSession();
        Claim(3, ClaimWindowBehavior.ShowBoth);
        game.StepUntil(static () => ClaimTests.OpenWindow is not null);
        new ScriptedPointer().Click("Tap");
        game.StepFrames(2);
        Assert.Equal("2 left", Describe());
        new ScriptedPointer().Click("Tap");
        game.StepFrames(2);
        Assert.Equal("1 left", Describe());
    }

    [Fact]
    public void Everything_can_be_skipped_and_each_reward_looked_at()
    {
        using var game = new GameSession();
        Claim(3, ClaimWindowBehavior.ShowBoth);
        game.StepSeconds(3);
        new ScriptedPointer().Click("Rewards/SkipAll");
        game.StepSeconds(2);
        new ScriptedPointer().Click("Reward");
        game.StepFrames(2);
        Assert.Equal("Detailed", Describe());
        new ScriptedPointer().Click("Tap");
        game.StepSeconds(1);
        Assert.Equal("Summary", Describe());
    }

    private static void Claim(int rewards, ClaimWindowBehavior behavior)
    {
        ABaseCurrencyDefinition[] currencies = [CurrencyGlobalData.SoftCurrency, CurrencyGlobalData.Gems, CurrencyGlobalData.Energy];
        var reward = new MultiRewardInstance(currencies.Take(rewards).Select(static currency => new CurrencyIntRewardInstance(currency, 5)));
        ClaimTests.Claimer.TryClaim(reward, new OpenWindowClaimMetaData(behavior));
    }

    private static string Describe() => ClaimTests.OpenWindow switch
    {
        null => "-",
        { WindowView: ClaimWindowState.ChestAnimation } window => $"{window.RemainingRewardCount} left",
        var window => window.WindowView.ToString(),
    };
}

using Tesk.Conditions;
using Tesk.Saving;
using Tesk.Unlockables.Requirements;

namespace Tesk.Tests.Unlockables;

/// <summary>Requirements that count from a start value, such as "win 5 more runs".</summary>
public sealed class CountingRequirementTests
{
    [Fact]
    public void Only_what_happens_from_now_on_counts()
    {
        using var game = new TeskGame();
        var career = new Career { Wins = 10 };
        var requirement = new WinRuns(career) { _ActivationVal = 5 };
        requirement.LoadCurrentValueAsStartValue();
        Assert.Equal("0 / 5, 0, False", Describe(requirement));
        career.Wins = 13;
        Assert.Equal("3 / 5, 0.6, False", Describe(requirement));
        career.Wins = 17;
        Assert.Equal("5 / 5, 1, True", Describe(requirement));
        Assert.Equal(5, JsonDataStorageUtils.Deserialize<SavedCount>(JsonDataStorageUtils.Serialize(requirement))!.ActivationVal);

        career.Wins = 12;
        Assert.True(requirement.Evaluate());
        requirement.LoadCurrentValueAsStartValue();
        Assert.False(requirement.Evaluate());
    }

    [Theory]
    [InlineData(ComparisonActivationRule.EqualsTo, 1233.9995, true, "1,234")]
    [InlineData(ComparisonActivationRule.GreaterThan, 1234, false, "1,234")]
    [InlineData(ComparisonActivationRule.LessThan, 1000, true, "1,000")]
    public void Large_amounts_are_compared_by_their_rule(ComparisonActivationRule rule, double value, bool isMet, string text)
    {
        var requirement = new EarnDust { Dust = value, _ActivationRule = rule, _ActivationVal = 1234 };
        Assert.Equal(isMet, requirement.Evaluate());
        Assert.Equal("1,234", requirement.GetActivationDisplayValue());
        requirement.Dust = Math.Round(value);
        Assert.Equal(text, requirement.GetCurrentDisplayValue());
    }

    [Fact]
    public void What_was_true_once_stays_met()
    {
        var requirement = new OpenShop();
        Assert.False(requirement.Evaluate());
        requirement.IsOpen = true;
        Assert.True(requirement.Evaluate());
        requirement.IsOpen = false;
        Assert.True(requirement.Evaluate());
        Assert.Equal("0 / 1", $"{requirement.GetCurrentDisplayValue()} / {requirement.GetActivationDisplayValue()}");
    }

    private static string Describe(ALegacyRequirement requirement)
    {
        requirement.Evaluate(out bool isMet, out float progress);
        return FormattableString.Invariant($"{requirement.GetCurrentDisplayValue()} / {requirement.GetActivationDisplayValue()}, {progress}, {isMet}");
    }

    private sealed class Career
    {
        public int Wins { get; set; }
    }

    private sealed class SavedCount
    {
        public int ActivationVal { get; set; }
    }

    private sealed class WinRuns(Career career) : ALegacyIntRequirement
    {
        protected override int SourceValue => career.Wins;

        public override void RegisterListeners()
        {
        }

        public override void UnregisterListeners()
        {
        }
    }

    private sealed class EarnDust : ALegacyDoubleRequirement
    {
        public double Dust { get; set; }

        protected override double SourceValue => Dust;

        public override void RegisterListeners()
        {
        }

        public override void UnregisterListeners()
        {
        }
    }

    private sealed class OpenShop : ALegacyBoolRequirement
    {
        public bool IsOpen { get; set; }

        protected override bool SourceValue => IsOpen;

        public override void RegisterListeners()
        {
        }

        public override void UnregisterListeners()
        {
        }
    }
}

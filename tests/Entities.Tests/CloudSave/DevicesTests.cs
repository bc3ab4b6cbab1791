using Players.Devices;

namespace Entities.Tests.CloudSave;

/// <summary>The whole game on several computers at once. The <c>devices</c> command of <c>tests/Lab</c> plays longer.</summary>
public sealed class DevicesTests
{
    [Fact]
    public void Players_with_several_computers_lose_nothing_and_are_only_asked_if_there_is_a_reason()
    {
        using var trial = new DeviceTrial(typeof(DevicesTests).Assembly, seed: 9);
        trial.Play(weeks: 2, daysPerWeek: 2);
        Assert.Empty(trial.Findings.Select(static finding => $"{finding.Rule}. But {finding.Details}\n{string.Join('\n', finding.Steps)}"));
        Assert.NotEqual(0, trial.QuestionCount);
    }
}

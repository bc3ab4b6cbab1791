using Newtonsoft.Json;
using Tesk.Saving;

namespace Tesk.Analytics.ABTest;

/// <summary>A test that the player was part of.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed record ABTestConfigSaveEntry(
    [property: JsonProperty("testId")] string TestId, [property: JsonProperty("testVar")] ABTestVariant TestVariant);

/// <summary>Remembers the tests of a player, so that each is reported once.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class ABTestContextSO : APersistentVariableSaveObjectDirty
{
    [JsonProperty("pastTests")]
    public List<ABTestConfigSaveEntry> PastAssignedTests { get; private set; } = [];

    [JsonProperty("assignedTest")]
    public ABTestConfigSaveEntry? CurrentlyAssignedTest { get; private set; }

    public bool HasTestAssigned => CurrentlyAssignedTest is not null;

    /// <param name="entry">Null when the player is in none any more.</param>
    public void SetAssignedAbTest(ABTestConfigSaveEntry? entry)
    {
        if (CurrentlyAssignedTest is { } last && !PastAssignedTests.Contains(last))
            PastAssignedTests.Add(last);

        CurrentlyAssignedTest = entry;
        SetDirty(DirtyFlag.OnEndOfFrame);
    }
}

/// <summary>The saved record of a player's tests, empty at first.</summary>
public sealed class AbTestContextVariable : APersistentVariableDirty<ABTestContextSO>
{
    protected override ABTestContextSO GetDefaultValue() => new();
}

using Newtonsoft.Json;
using Tesk.Core.Utils;
using Tesk.QuestSystem.Categories;
using Tesk.Serialization;
using Tesk.Unlockables.Requirements;

namespace Tesk.QuestSystem.Groups;

/// <summary>All quests are done and their rewards claimed.</summary>
public abstract class AQuestsCompletedRequirement : ABoolRequirement
{
    protected abstract SignalWithEOF? StateUpdated { get; }

    public override void RegisterListeners() => StateUpdated?.AddEOFListener(DispatchStateChanged);

    public override void UnregisterListeners() => StateUpdated?.RemoveEOFListener(DispatchStateChanged);
}

/// <summary>Met when the player has done the current quests of one category and taken their rewards.</summary>
[JsonTypeName("QuestCategoryCompleted")]
public sealed class IsQuestCategoryCompletedAndClaimedRequirement : AQuestsCompletedRequirement
{
    [JsonProperty]
    public AQuestCategoryDefinition? _Category;

    protected override SignalWithEOF? StateUpdated => _Category?.StateUpdatedSignal;

    protected override bool GetValue() => _Category?.IsCompletedAndClaimed == true;
}

/// <summary>Met when the player has done the current quests of every category in a group and taken their rewards.</summary>
[JsonTypeName("QuestCategoryGroupCompleted")]
public sealed class IsQuestCategoryGroupCompletedAndClaimedRequirement : AQuestsCompletedRequirement
{
    [JsonProperty]
    public QuestCategoryGroup? _CategoryGroup;

    protected override SignalWithEOF? StateUpdated => _CategoryGroup?.StateUpdatedSignal;

    protected override bool GetValue() => _CategoryGroup?.IsCompletedAndClaimed == true;
}

using Engine.Assets;
using Entities.Artwork;
using Entities.Rewards.Claiming;
using Newtonsoft.Json;
using Tesk.Analytics;
using Tesk.Core.Events;
using Tesk.Core.GlobalManager;
using Tesk.Localization;
using Tesk.Rewards;
using Tesk.Rewards.Generators;
using Tesk.Rewards.Generators.Presets;
using Tesk.Saving.DefinitionTranslation;
using Tesk.Utils.VisualPresets;

namespace Entities.Rewards.Chests;

/// <summary>A chest as designed: what it is called, how it looks and what may be in it.</summary>
public sealed class ChestDefinition : SavedDefinition, IAnalyticsIdentifiable
{
    public AnalyticsID _AnalyticsID;
    public LocalizedTextField _NameLocalized = new();
    public ARewardGenerator _RewardGenerator = null!;
    public VisualPresetDefinedBundle? _VisualPreset;

    /// <summary>Which of the chest models stands for it.</summary>
    public ChestLook _Look;

    public AnalyticsID AnalyticsID
    {
        get => _AnalyticsID.Or(UniqueID);
        set => _AnalyticsID = value;
    }

    public LocalizedTextField NameLocalized => _NameLocalized;

    public ARewardGenerator RewardGenerator => _RewardGenerator;

    public VisualPresetDefinedBundle? VisualPreset => _VisualPreset;

    public ChestLook Look => _Look;

    public IRewardInstance GenerateReward() =>
        _RewardGenerator.TryGenerateReward(out var reward, simplify: true, AGame.Service<IRewardGeneratorContextProvider>()?.GetContext())
            ? reward
            : new EmptyRewardInstance();

    public override void Check(DataReport report)
    {
        base.Check(report);
        report.Require(_RewardGenerator is not null, nameof(_RewardGenerator), "is missing");
    }
}

public sealed class ChestDefinitionsTranslator : ADefinitionsTranslator<ChestDefinition, ChestDefinitionsTranslator>;

/// <summary>One closed chest.</summary>
public sealed class ChestRewardInstance : ARewardInstance
{
    [JsonProperty("Def")]
    private ChestDefinition _ChestDefinition = null!;

    public ChestRewardInstance()
    {
    }

    public ChestRewardInstance(ChestDefinition chestDefinition) => _ChestDefinition = chestDefinition;

    public ChestDefinition ChestDefinition => _ChestDefinition;

    public override IRewardInstance GetCopy() => new ChestRewardInstance(_ChestDefinition);
}

public sealed class ChestRewardPreset : ARewardPreset
{
    public ChestDefinition _ChestDefinition = null!;
    public int _Amount = 1;

    public override IRewardInstance Generate(bool simplify, IRewardGeneratorContext? context) =>
        new MultiRewardInstance(Enumerable.Range(0, Math.Max(0, _Amount)).Select(_ => new ChestRewardInstance(_ChestDefinition)));
}

/// <param name="Reward">What was in it.</param>
public readonly record struct EventChestClaimed(ChestDefinition ChestDefinition, IRewardInstance Reward) : IEvent;

/// <summary>Opens chests, also those inside of chests.</summary>
public sealed class ChestRewardClaimer : ARewardClaimer<ChestRewardInstance>
{
    public static IRewardInstance GetCompletelyUnpackedReward(IRewardInstance reward)
    {
        if (reward is ChestRewardInstance chest)
            reward = chest.ChestDefinition.GenerateReward();

        return reward is MultiRewardInstance several
            ? new MultiRewardInstance(several.Rewards.Select(static child => child is ChestRewardInstance ? GetCompletelyUnpackedReward(child) : child))
            : reward;
    }

    protected override bool TryGrant(ChestRewardInstance reward, ClaimResultContext context)
    {
        var content = GetCompletelyUnpackedReward(reward);
        if (AGame.Service<IGlobalRewardClaimer>() is not { } claimer || !claimer.CanBeFullyClaimed(content))
        {
            Debug.LogError("[ChestClaimer] Unable to claim all rewards");
            return false;
        }

        bool isClaimed = claimer.TryClaimSilently(content, out var inner, requireClaimAll: true);
        var metaData = new OpenWindowClaimMetaData(ClaimWindowBehavior.ShowBoth, reward.ChestDefinition.VisualPreset);
        context.AddContextPart(new DelayedWindowClaimResultContextPart(new ClaimWindowContext(content, inner, metaData) { Chest = reward.ChestDefinition }));
        AGame.GlobalEventAggregator?.Trigger(new EventChestClaimed(reward.ChestDefinition, content));
        return isClaimed;
    }
}

using Engine.Assets;
using Engine.Drawing;
using Entities.Economy.Offers;
using Entities.Level.LevelContext;
using Entities.WorldProgress;
using Tesk.Core.Data;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Definitions;
using Tesk.Data;
using Tesk.Rewards;
using Tesk.Rewards.CurrencyRewards;
using Tesk.Rewards.Generators;
using Tesk.Rewards.Generators.Presets;
using Tesk.Unlockables.Requirements;

namespace Entities.QuickMatch;

/// <summary>Brings the reward of a match without the match.</summary>
public abstract class AQuickMatchDefinition : AUniqueDefinition
{
    public Sprite? _TitleSprite;

    /// <summary>Buys one; its reward is a <see cref="QuickMatchRewardPreset"/>.</summary>
    public PeriodicOfferSelectorDefinitionProvider _EntryOfferDefinition = null!;

    public Sprite? TitleSprite => _TitleSprite;

    public PeriodicOfferSelectorDefinitionProvider EntryOfferDefinition => _EntryOfferDefinition;

    public abstract bool IsEnabled { get; }

    public abstract bool IsUnlocked { get; }

    public bool CanEnter => _EntryOfferDefinition.GetCurrentOffer() is { IsAvailable: true };

    public abstract IRewardInstance GetReward();

    public override void Check(DataReport report)
    {
        base.Check(report);
        report.Require(_EntryOfferDefinition is not null, nameof(_EntryOfferDefinition), "is missing");
    }
}

/// <summary>When quick matches are open.</summary>
public sealed class QuickMatchConfig : EnhancedDataAsset
{
    public bool _Enabled = true;
    public IRequirement? _Requirement;

    public bool Unlocked => _Requirement?.Evaluate() != false;
}

/// <summary>Pays what a victory on the present stage of the campaign pays.</summary>
public sealed class QuickMatchRunRewardsDefinition : AQuickMatchDefinition
{
    public QuickMatchConfig? _Config;

    /// <summary>Only real runs bring them.</summary>
    public List<ABaseCurrencyDefinition> _CurrencyToRemove = [];

    public override bool IsEnabled => _Config is { _Enabled: true };

    public override bool IsUnlocked => IsEnabled && _Config!.Unlocked;

    public override IRewardInstance GetReward()
    {
        if (AGame.Service<WorldManager>() is not { } world)
        {
            Debug.LogError("WorldManager service is not available!");
            return new EmptyRewardInstance();
        }

        var stage = new WorldLevelContext(world.GetCurrentStage().StageInstance);
        var reward = world.WorldMissionRewardConfig.GenerateReward(stage.StageIndex, progress: 1);
        if (reward is EmptyRewardInstance)
            Debug.LogError("Failed to generate raid reward!");

        return reward.RemoveCurrencyDefinitions(_CurrencyToRemove) ?? new EmptyRewardInstance();
    }
}

/// <summary>The reward as an offer holds it: it is granted like any other, and costs nothing when it can't be.</summary>
public sealed class QuickMatchRewardPreset : ARewardPreset
{
    public AQuickMatchDefinition _QuickMatch = null!;

    public override IRewardInstance Generate(bool simplify, IRewardGeneratorContext? context) => _QuickMatch.GetReward();
}

using Engine.Text;
using Entities.Rewards.Displays;
using Entities.View;
using Tesk.CustomUI.InfoBubbles;

namespace Entities.WorldProgress.Stars;

/// <summary>Asks for the bubble of a star's chest.</summary>
public sealed class StarChestContentInfoBubbleButton : BaseInfoBubbleButton<StarRequirementEntry>;

/// <summary>What the star asks for, and what its chest may hold.</summary>
public sealed class ChestContentInfoBubbleController : AInfoBubbleController<RuntimeInfoBubbleDefinition<StarRequirementEntry>>
{
    public required Label _Title;
    public required Label _Requirement;
    public required PossibleRewardsRow MultiRewardDisplay;

    protected override void SetDefinition(RuntimeInfoBubbleDefinition<StarRequirementEntry> definition)
    {
        base.SetDefinition(definition);
        if (definition.Data is not { } star)
        {
            Debug.LogError("Chest content info bubble opened without valid chest definition");
            MultiRewardDisplay.Show(null);
            return;
        }

        _Title.Show(star.ChestDefinition.NameLocalized);
        _Requirement.Show(star.Describe());
        MultiRewardDisplay.Show(star.ChestDefinition.RewardGenerator);
    }
}

using Engine.Text;
using Entities.View;
using Tesk.Localization;
using Tesk.Rewards.Display;
using Tesk.Seasonality.ModuleBundles.BattlePass.Rewards;

namespace Entities.Rewards.Displays;

/// <summary>Shows a track of a pass among other rewards.</summary>
public sealed class BattlePassRewardInstanceDisplay : ARewardInstanceDisplay<BattlePassRewardInstance>
{
    public required Label _NameText;

    protected override void Show(BattlePassRewardInstance reward) => _NameText.Show(reward.Track?.NameLocalized ?? LocalizedTextField.EMPTY);
}

using System.Globalization;
using Engine.Objects;
using Engine.Ui.Layout;
using Entities.Economy;
using Entities.Loadout.Materials;
using Entities.View;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager;
using Tesk.Rewards.CurrencyRewards;

namespace Entities.WorldProgress.Selector;

/// <summary>What a victory will pay: money by kind, and the parts of all towers together.</summary>
public sealed class VictoryRewardPreview : Component
{
    private const float WIDTH = 80;

    public static VictoryRewardPreview Create(SceneObject parent)
    {
        var row = Kit.Row(parent, 32, 8, sharesWidth: false);
        row.Find<HorizontalLayout>()!.Alignment = ChildAlignment.MiddleLeft;
        return row.Add(new VictoryRewardPreview());
    }

    public void Show(int stageIndex)
    {
        Transform.DestroyChildren();
        var reward = AGame.Need<WorldManager>().WorldMissionRewardConfig.GenerateReward(stageIndex, progress: 1);
        var parts = reward.FlattenAndSimplifyCurrenciesToList();
        foreach (var money in parts.OfType<ICurrencyRewardInstance>())
            Add(MoneyKit.IconOf(money.CurrencyDefinition!), money.CurrencyAmount.GetFormattedValue());

        int materials = parts.OfType<TowerMaterialRewardInstance>().Sum(static part => part.Value);
        if (materials > 0)
            Add("tower-part", materials.ToString("N0", CultureInfo.InvariantCulture));
    }

    /// <summary>The more there are, the narrower each.</summary>
    private void Add(string icon, string amount) =>
        Kit.Currency(Object, icon, amount).Sized(WIDTH, 32).Object.Add(new LayoutElement { MinWidth = 40, PreferredWidth = WIDTH });
}

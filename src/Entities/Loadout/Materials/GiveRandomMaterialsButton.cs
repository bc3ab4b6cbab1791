using Engine.Objects;
using Engine.Ui.Controls;
using Entities.Level.Towers.Definitions;
using Entities.Rewards.Towers;
using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.Utils.Helpers.Random;

namespace Entities.Loadout.Materials;

/// <summary>Gives parts for random towers. For developers.</summary>
public sealed class GiveRandomMaterialsButton : Component
{
    public required Button _GiveButton;
    public required List<ATowerDefinition> _TowerDefinitions;
    public int _Count = 50;

    protected override void OnCreate() => _GiveButton.Clicked.AddListener(Give);

    private void Give() => AGame.Require<IGlobalRewardClaimer>().TryClaim(
        new MultiRewardInstance(Enumerable.Range(0, _Count).Select(_ => new TowerMaterialRewardInstance(_TowerDefinitions.RandomItem()!, 1))),
        requireClaimAll: true);
}

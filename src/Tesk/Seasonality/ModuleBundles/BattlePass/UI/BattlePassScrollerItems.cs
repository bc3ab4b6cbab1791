using Engine.Ui.Controls;

namespace Tesk.Seasonality.ModuleBundles.BattlePass.UI;

/// <summary>An entry in the list of a pass.</summary>
public abstract record BattlePassScrollerItemData(BattlePassSeasonModule Module, BattlePassClaimMode BattlePassClaimMode);

/// <summary>The entry before the first tier; a list without a template for it has none.</summary>
public sealed record BattlePassScrollerHeaderData(
    BattlePassSeasonModule Module, BattlePassClaimMode BattlePassClaimMode)
    : BattlePassScrollerItemData(Module, BattlePassClaimMode);

/// <summary>The entry of one tier, counted from 0.</summary>
public sealed record BattlePassScrollerTierData(
    BattlePassSeasonModule Module, BattlePassClaimMode BattlePassClaimMode, int TierIndex)
    : BattlePassScrollerItemData(Module, BattlePassClaimMode);

/// <summary>The entry after the last tier; a list without a template for it has none.</summary>
public sealed record BattlePassScrollerFooterData(
    BattlePassSeasonModule Module, BattlePassClaimMode BattlePassClaimMode)
    : BattlePassScrollerItemData(Module, BattlePassClaimMode);

/// <summary>A row of the list. It shows one entry after another.</summary>
public class BattlePassScrollerItem : ListCell
{
    protected BattlePassScrollerItemData? Data { get; private set; }

    public virtual void SetData(BattlePassScrollerItemData? item) => Data = item;

    /// <summary>The row is about to show another entry.</summary>
    public virtual void Clear()
    {
    }
}

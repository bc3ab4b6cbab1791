using System.Diagnostics.CodeAnalysis;
using Tesk.Core;
using Tesk.CurrencySystem.Definitions;
using Tesk.Rewards;

namespace Tesk.Adverts.OfferWallUtils;

/// <summary>Turns what an offer wall reports into rewards, each of them once.</summary>
public interface IOfferWallManager : IService
{
    /// <param name="networkCurrencyID">As the network writes it.</param>
    ABaseCurrencyDefinition? TranslateId(string networkCurrencyID);

    /// <summary>What the reports add to what was paid out before.</summary>
    /// <param name="customWalletID">Remembers what was paid out; null for the usual one.</param>
    bool TryGetRewardDifference(OfferWallCurrencyUpdate[]? updates, [NotNullWhen(true)] out IRewardInstance? reward, string? customWalletID = null);

    /// <summary>To be called when the player has the reward.</summary>
    bool ConfirmRewardsAsClaimed(IRewardInstance reward, string? customWalletID = null);
}

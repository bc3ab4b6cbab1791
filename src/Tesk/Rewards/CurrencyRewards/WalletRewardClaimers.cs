using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Global;
using Tesk.CurrencySystem.Pockets;
using Tesk.Saving;

namespace Tesk.Rewards.CurrencyRewards;

/// <summary>Adds money to a wallet.</summary>
public abstract class AWalletRewardClaimer : ARewardClaimer<ICurrencyRewardInstance>
{
    /// <summary>Whether the shown balance waits until the claim is shown.</summary>
    public bool ClaimSilently;

    /// <summary>Null while there is none.</summary>
    protected abstract Wallet? Wallet { get; }

    public override bool IsFullyClaimable(IRewardInstance? reward) =>
        reward is ICurrencyRewardInstance money && (Wallet?.CanHoldCurrency(money.CurrencyDefinition) ?? false);

    protected override bool TryGrant(ICurrencyRewardInstance reward, ClaimResultContext context)
    {
        if (Wallet is not { } wallet || Add(wallet, reward.CurrencyAmount) is not { IsValid: true } update)
            return false;

        if (ClaimSilently)
        {
            reward.UpdateCurrencyDisplayValue = update;
            context.AddContextPart(new DisplayValueContextPart(update));
        }
        else
        {
            update.ApplyToDisplayValue();
        }

        return true;
    }

    protected virtual IUpdateCurrencyDisplayValue? Add(Wallet wallet, ICurrencyAmount amount) =>
        wallet.AddCurrencySilent(amount, DirtyFlag.OnEndOfFrame);
}

/// <summary>Adds money to the wallet from which the player usually pays.</summary>
public sealed class GlobalWalletRewardClaimer : AWalletRewardClaimer
{
    protected override Wallet? Wallet => AGame.Service<ICurrencyManager>()?.GlobalWallet;
}

/// <summary>Adds money to a wallet of another name.</summary>
public sealed class CustomWalletRewardClaimer : AWalletRewardClaimer
{
    public string _WalletID = "";

    private Wallet? _wallet;

    protected override Wallet? Wallet => _wallet;

    public override void Initialize() => TrySetWallet(_WalletID);

    /// <returns>False when there is no such wallet; the one before stays.</returns>
    public bool TrySetWallet(string walletID)
    {
        if (_wallet?.WalletID == walletID)
            return true;

        if (AGame.Service<ICurrencyManager>()?.TryGetCustomWallet(walletID, out var wallet) != true)
            return false;

        _wallet = wallet;
        return true;
    }
}

/// <summary>Only shows the money, without granting it.</summary>
public sealed class FakeWalletRewardClaimer(Wallet wallet) : AWalletRewardClaimer
{
    protected override Wallet? Wallet => wallet;

    protected override IUpdateCurrencyDisplayValue? Add(Wallet wallet, ICurrencyAmount amount) =>
        wallet.FakeAddCurrency(amount);
}

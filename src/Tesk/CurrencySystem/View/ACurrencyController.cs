using Engine.Signals;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Global;
using Tesk.CurrencySystem.Pockets;
using Tesk.View;

namespace Tesk.CurrencySystem.View;

/// <summary>Keeps a display at the balance of a pocket while it is seen.</summary>
public abstract class ACurrencyController : ParentViewBehaviour
{
    public ABaseCurrencyDefinition? _CurrencyDefinition;

    /// <summary>Whether the display follows changes by itself.</summary>
    public bool _AutoUpdate = true;

    /// <summary>Shows what the player has, also while coins are still under way.</summary>
    public bool _DisplayRealValue;

    private CurrencyDisplay? _display;

    public event Action<ACurrencyController>? OnCurrencyDefinitionChange;

    /// <summary>By how much the balance changed that the display follows.</summary>
    public event Action<ACurrencyController, ICurrencyAmount>? OnCurrencyChange;

    public ACurrencyPocket? CurrencyPocket { get; private set; }

    /// <summary>Stands on the same object unless it is set.</summary>
    public CurrencyDisplay? Display
    {
        get => _display ??= Find<CurrencyDisplay>();
        set => _display = value;
    }

    public ABaseCurrencyDefinition? CurrencyDefinition
    {
        get => _CurrencyDefinition;
        set
        {
            _CurrencyDefinition = value;
            LinkCurrencyPocket(FindPocket());
            OnCurrencyDefinitionChange?.Invoke(this);
        }
    }

    public bool AutoUpdate
    {
        get => _AutoUpdate;
        set
        {
            _AutoUpdate = value;
            Follow();
        }
    }

    public void LinkCurrencyPocket(ACurrencyPocket? pocket)
    {
        Unfollow();
        CurrencyPocket = pocket;
        Follow();
        if (IsVisible)
            UpdateValue();
    }

    public void UpdateValue() => Display?.SetAmount(CurrencyPocket is { } pocket ? GetShownAmount(pocket) : null);

    /// <summary>Null while there is no wallet.</summary>
    protected abstract ACurrencyPocket? FindPocket();

    protected override void OnShow()
    {
        base.OnShow();
        Follow();
        if (_AutoUpdate)
            UpdateValue();
    }

    protected override void OnHide()
    {
        base.OnHide();
        Unfollow();
    }

    private ICurrencyAmount GetShownAmount(ACurrencyPocket pocket)
    {
        var real = pocket.CurrencyAmount;
        var shown = _DisplayRealValue ? real : pocket.DisplayCurrencyAmount;

        // A gain that has not been shown yet may have been spent already, which leaves no debt.
        return shown.IsNegative && !real.IsNegative ? pocket.Definition.GetEmptyCurrencyAmount() : shown;
    }

    private void Follow()
    {
        Unfollow();
        if (IsVisible && _AutoUpdate)
            ChangesOf(CurrencyPocket)?.AddListener(OnBalanceChanged);
    }

    private void Unfollow() => ChangesOf(CurrencyPocket)?.RemoveListener(OnBalanceChanged);

    private Signal<ACurrencyPocket, ICurrencyAmount>? ChangesOf(ACurrencyPocket? pocket) =>
        _DisplayRealValue ? pocket?.SignalOnCurrencyChange : pocket?.SignalOnCurrencyDisplayValueChange;

    private void OnBalanceChanged(ACurrencyPocket pocket, ICurrencyAmount change)
    {
        UpdateValue();
        OnCurrencyChange?.Invoke(this, change);
    }
}

/// <summary>A balance of any wallet.</summary>
public sealed class CurrencyController : ACurrencyController
{
    private Wallet? _wallet;

    public Wallet? Wallet
    {
        get => _wallet;
        set
        {
            _wallet = value;
            LinkCurrencyPocket(FindPocket());
        }
    }

    public void SetWalletAndCurrency(Wallet? wallet, ABaseCurrencyDefinition definition)
    {
        _wallet = wallet;
        CurrencyDefinition = definition;
    }

    protected override ACurrencyPocket? FindPocket() =>
        CurrencyDefinition is null ? null : _wallet?.GetCurrencyPocket(CurrencyDefinition);
}

/// <summary>A balance of the player's own wallet.</summary>
public sealed class GlobalCurrencyController : ACurrencyController
{
    protected override ACurrencyPocket? FindPocket() =>
        CurrencyDefinition is null ? null : AGame.Service<ICurrencyManager>()?.GetCurrencyPocket(CurrencyDefinition);

    /// <summary>A display that is shown before the wallet stands gets its balance later.</summary>
    protected override void OnShow()
    {
        base.OnShow();
        AGame.AddOnServiceCallback<ICurrencyManager>(Link);
    }

    protected override void OnHide()
    {
        base.OnHide();
        AGame.RemoveOnServiceCallback<ICurrencyManager>(Link);
        LinkCurrencyPocket(null);
    }

    private void Link(ICurrencyManager manager) => LinkCurrencyPocket(FindPocket());
}

using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Global;
using Tesk.Saving;

namespace Tesk.Adverts.View;

/// <summary>One way to get what a video gives.</summary>
public interface ISkipRequestContext
{
    bool AreRequirementsSatisfied { get; }
}

/// <summary>By watching it.</summary>
public sealed class VideoSkipRequestContext(string locationID) : ISkipRequestContext
{
    public string LocationID => locationID;

    public bool AreRequirementsSatisfied => true;
}

/// <summary>By paying for it.</summary>
public sealed class CurrencySkipRequestContext(List<ICurrencyAmount> requiredCurrencies) : ISkipRequestContext
{
    public CurrencySkipRequestContext(ICurrencyAmount amount) : this([amount])
    {
    }

    public List<ICurrencyAmount> RequiredCurrencies { get; set; } = requiredCurrencies;

    public bool AreRequirementsSatisfied => AGame.Service<ICurrencyManager>()?.HasEnoughCurrencyTotal(RequiredCurrencies) == true;

    public bool TryConsumeSkipResources() =>
        RequiredCurrencies.Count > 0
        && AGame.Service<ICurrencyManager>()?.TrySpendCurrency(RequiredCurrencies.Where(static amount => !amount.IsNegative), DirtyFlag.OnEndOfFrame) == true;
}

using Engine.Assets;
using Tesk.CurrencySystem.Definitions;
using Tesk.Rewards.CurrencyRewards;
using Tesk.Utils;

namespace Tesk.Rewards.Filters;

/// <summary>Says of each reward whether it passes.</summary>
public interface IRewardFilter
{
    bool Evaluate(IRewardInstance reward);
}

/// <summary>Lets a reward pass when all of its filters do, or any of them.</summary>
public sealed class MultiRewardFilter : IRewardFilter
{
    public Operation _Operation;
    public List<IRewardFilter> _Filters = [];

    public enum Operation
    {
        And = 0,
        Or = 1,
    }

    public bool Evaluate(IRewardInstance reward) => _Operation switch
    {
        Operation.And => _Filters.TrueForAll(filter => filter.Evaluate(reward)),
        Operation.Or => _Filters.Exists(filter => filter.Evaluate(reward)),
        _ => throw new ArgumentOutOfRangeException(nameof(Operation), _Operation, null),
    };
}

/// <summary>A filter that several others use.</summary>
public class RewardFilterDefinition : DataAsset, IRewardFilter
{
    public IRewardFilter? _Filter;
    public bool _DefaultValue;

    public bool Evaluate(IRewardInstance reward) => _Filter?.Evaluate(reward) ?? _DefaultValue;
}

/// <summary>Refers to a shared filter where data could also hold one of its own.</summary>
public sealed class RewardFilterDefinitionHolder : IRewardFilter
{
    public RewardFilterDefinition _Definition = null!;

    public bool Evaluate(IRewardInstance reward) => _Definition.Evaluate(reward);
}

/// <summary>Passes money only: that of the listed currencies, or all other.</summary>
public sealed class CurrencyRewardFilter : IRewardFilter
{
    public ListFilterType _FilterType;
    public List<ABaseCurrencyDefinition> _CurrencyDefinitions = [];

    public bool Evaluate(IRewardInstance reward) =>
        reward is ICurrencyRewardInstance { CurrencyDefinition: { } currency }
        && _CurrencyDefinitions.Contains(currency) == (_FilterType == ListFilterType.Whitelist);
}

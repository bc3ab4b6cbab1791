using Entities.Modifiers;
using Tesk.DataStructures.Observables.BaseTypes;
using Tesk.Modifiers.Variables;

namespace Entities.Level.Attributes;

/// <summary>The numbers of a run that belong to no single thing in it.</summary>
public sealed class PlayerVariables : IBuildAreaVariableOwner, IRunCoinGainVariableOwner
{
    private float _excessCoins;

    /// <summary>Cells unlocked beyond the hero's own.</summary>
    public IntModifiableVariable BuildArea { get; } = new();

    public FloatModifiableVariable RunCoinGain { get; } = new(1);

    /// <summary>Shown only; the towers' damage has it already.</summary>
    public OFloat PowerMultiplier { get; } = new(1);

    public IEnumerable<AModifiableVariable> GetAllModifiableVariables() => [BuildArea, RunCoinGain];

    /// <summary>What the player gets for an amount. Parts of a coin are kept for the next call.</summary>
    public int MultiplyRunCoins(int amount)
    {
        float raw = amount * RunCoinGain.CurrentValue + _excessCoins;
        float whole = MathF.Floor(raw);
        _excessCoins = raw - whole;
        return (int)whole;
    }

    /// <summary>What the player would get for several amounts, one after the other.</summary>
    public int ForeseeRunCoins(IEnumerable<int> amounts)
    {
        float excess = _excessCoins;
        int coins = amounts.Sum(MultiplyRunCoins);
        _excessCoins = excess;
        return coins;
    }
}

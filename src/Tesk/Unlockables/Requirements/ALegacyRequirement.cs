using System.Numerics;
using Engine.Assets;
using Newtonsoft.Json;
using Tesk.Conditions;
using Tesk.Utils.Helpers;

namespace Tesk.Unlockables.Requirements;

/// <summary>Stays met until the game ends, even if its value changes back. Also returns the two texts of "3 / 5".</summary>
public abstract class ALegacyRequirement : ARequirement
{
    /// <summary>Whether any check so far has found it met.</summary>
    public bool Unlocked { get; protected set; }

    public bool CheckUnlocked() => Unlocked = Unlocked || HasReachedValue();

    /// <summary>From 0 to 1.</summary>
    public virtual float GetUnlockedRatio() => Unlocked ? 1 : 0;

    public abstract string GetActivationDisplayValue();

    public abstract string GetCurrentDisplayValue();

    public sealed override void Evaluate(out bool isRequirementMet, out float requirementProgress)
    {
        isRequirementMet = CheckUnlocked();
        requirementProgress = GetUnlockedRatio();
    }

    protected abstract bool HasReachedValue();
}

/// <summary>Stays met once its value was true, or false if the rule says so.</summary>
public abstract class ALegacyBoolRequirement : ALegacyRequirement
{
    [JsonProperty("ActivationRule")]
    public BoolActivationRule _ActivationRule;

    protected abstract bool SourceValue { get; }

    public override string GetActivationDisplayValue() => "1";

    public override string GetCurrentDisplayValue() => SourceValue ? "1" : "0";

    protected override bool HasReachedValue() => SourceValue == (_ActivationRule == BoolActivationRule.IsTrue);
}

/// <summary>Counts from a start value, as in "win 5 more runs".</summary>
public abstract class ALegacyNumericRequirement<T> : ALegacyRequirement, IAuthored where T : struct, INumber<T>
{
    [JsonProperty("StartVal")]
    public T _StartVal;

    [JsonProperty("ActivationRule")]
    public ComparisonActivationRule _ActivationRule;

    /// <summary>Compared with the difference from the start value.</summary>
    [JsonProperty("ActivationVal")]
    public T _ActivationVal;

    public T CurrentValue => SourceValue - _StartVal;

    /// <summary>The total, such as all runs that the player has ever won.</summary>
    protected abstract T SourceValue { get; }

    /// <summary>Starts counting from now.</summary>
    public void LoadCurrentValueAsStartValue() => (_StartVal, Unlocked) = (SourceValue, false);

    public override float GetUnlockedRatio()
    {
        if (Unlocked)
            return 1;

        return T.IsZero(_ActivationVal) ? 0 : Math.Clamp(float.CreateSaturating(CurrentValue) / float.CreateSaturating(_ActivationVal), 0, 1);
    }

    public override string GetActivationDisplayValue() => FormatValue(_ActivationVal);

    public override string GetCurrentDisplayValue() => FormatValue(T.Min(CurrentValue, _ActivationVal));

    void IAuthored.Check(DataReport report, string field) => report.Require(
        _ActivationRule != ComparisonActivationRule.NotEqualsTo, $"{field}.{nameof(_ActivationRule)}",
        "can't be NotEqualsTo, which would be met from the start");

    protected abstract string FormatValue(T value);

    protected virtual bool AreEqual(T first, T second) => first == second;

    protected override bool HasReachedValue() => _ActivationRule switch
    {
        ComparisonActivationRule.EqualsTo => AreEqual(CurrentValue, _ActivationVal),
        ComparisonActivationRule.NotEqualsTo => throw new InvalidOperationException($"{GetType().Name} doesn't support {_ActivationRule}."),
        _ => _ActivationRule.CompareValues(CurrentValue, _ActivationVal),
    };
}

/// <summary>Counts whole numbers, such as runs.</summary>
public abstract class ALegacyIntRequirement : ALegacyNumericRequirement<int>
{
    protected override string FormatValue(int value) => $"{value}";
}

/// <summary>Counts with decimals. How many are shown depends on what is counted.</summary>
public abstract class ALegacyFloatRequirement : ALegacyNumericRequirement<float>;

/// <summary>Counts amounts that may be large. Shows them with thousands separators.</summary>
public abstract class ALegacyDoubleRequirement : ALegacyNumericRequirement<double>
{
    private const double TOLERANCE = .001;

    protected override string FormatValue(double value) => FormatHelper.FormatLargeNumber(value, 0, useThousandsSeparatorComma: true);

    protected override bool AreEqual(double first, double second) => Math.Abs(first - second) < TOLERANCE;
}

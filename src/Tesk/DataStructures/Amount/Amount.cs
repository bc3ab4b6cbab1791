namespace Tesk.DataStructures.Amount;

/// <summary>Whether a number stands for itself or for a share of something.</summary>
public enum AmountType
{
    Absolute = 0,
    Relative = 1,
}

/// <summary>A number that counts by itself or as a share of something.</summary>
public struct Amount
{
    public AmountType Type;
    public float AbsoluteValue;
    public float RelativeValue;

    public Amount(AmountType type, float value)
    {
        Type = type;
        Value = value;
    }

    /// <summary>The one of the two numbers that the type names.</summary>
    public float Value
    {
        readonly get => Type == AmountType.Relative ? RelativeValue : AbsoluteValue;
        set
        {
            if (Type == AmountType.Relative)
                RelativeValue = value;
            else
                AbsoluteValue = value;
        }
    }
}

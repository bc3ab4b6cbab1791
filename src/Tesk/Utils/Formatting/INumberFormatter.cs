namespace Tesk.Utils.Formatting;

/// <summary>Writes numbers for the player.</summary>
public interface INumberFormatter
{
    string FormatValue(int value);

    string FormatValue(float value);

    string FormatValue(double value);
}

/// <summary>Something that may have a number format of its own.</summary>
public interface IHasNumberFormatter
{
    INumberFormatter? NumberFormatter { get; }
}

/// <summary>Writes its own kind of value.</summary>
public interface IHasNumberFormatter<in TValue> : IHasNumberFormatter
{
    string GetFormattedValue(TValue value);
}

public interface IHasFloatNumberFormatter : IHasNumberFormatter<float>;

namespace Tesk.Utils.Helpers;

/// <summary>How a random amount is spread between its limits.</summary>
public enum RandomDistribution
{
    Uniform = 0,

    /// <summary>Around the middle; the higher, the closer.</summary>
    Normal60 = 1,
    Normal80 = 2,
    Normal90 = 3,
    Normal99 = 4,

    /// <summary>More often near the lower limit.</summary>
    LinearLeft50 = 5,
    LinearLeft100 = 6,

    /// <summary>More often near the upper limit.</summary>
    LinearRight50 = 7,
    LinearRight100 = 8,
    ExpoLeft2 = 9,
    ExpoLeft5 = 10,
    ExpoRight2 = 11,
    ExpoRight5 = 12,
}

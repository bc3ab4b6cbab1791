namespace Tesk.Utils.Helpers.Random;

/// <summary>A source of chance. Integer ranges leave out their upper end.</summary>
public interface IRandom
{
    /// <summary>0 to 1.</summary>
    float Next();

    bool NextBool();

    /// <summary>0 or more.</summary>
    int NextInt();

    int NextInt(int max);

    int NextInt(int min, int max);

    /// <summary>0 to 1.</summary>
    float NextFloat();

    float NextFloat(float max);

    float NextFloat(float min, float max);
}

/// <summary>Lets a missing source of chance stand for the game's own.</summary>
public static class RandomExtensionMethods
{
    /// <summary>How every optional random source is read.</summary>
    public static IRandom GlobalRNGIfNull(this IRandom? random) => random ?? RandomHelper.GlobalRng;
}

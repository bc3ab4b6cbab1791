namespace Tesk.Core.Utils;

/// <summary>A version of the game in four parts. Versions compare by their parts, whatever object holds them.</summary>
public interface IVersion : IComparable<IVersion>, IEquatable<IVersion>
{
    int Major { get; set; }

    int Minor { get; set; }

    int Patch { get; set; }

    int Build { get; set; }

    /// <param name="depth">How many parts are written.</param>
    /// <param name="zeros">A digit for each part: how many digits it has at least.</param>
    string GetString(int depth, string? prefix = null, string? zeros = null);

    string GetString(VersionFormat format);

    /// <summary>One number for the first three parts.</summary>
    int GetCode(int patchDigits, int minorDigits);

    /// <inheritdoc cref="GetCode(int, int)"/>
    int GetCode(BundleCodeFormat bundleFormat);
}

/// <summary>How a version is written.</summary>
public sealed class VersionFormat
{
    /// <summary>How many parts are written, 1 to 4.</summary>
    public int Depth = 3;

    public string Prefix = "";

    /// <summary>A digit for each part: how many digits it has at least.</summary>
    public string LeadingZeros = "003";
}

/// <summary>How many digits of a version's number belong to its parts, 0 to 3 each.</summary>
public sealed class BundleCodeFormat
{
    public int PatchDigits = 3;

    public int MinorDigits = 3;
}

using Engine.Input;
using Tesk.Core.ExtensionMethods;

namespace Tesk.Adverts;

/// <summary>The edge or corner of the screen at which a banner hangs.</summary>
public enum BannerPosition
{
    None = 0,
    All = 1,
    Top = 2,
    Bottom = 3,
    TopLeft = 4,
    TopRight = 5,
    BottomLeft = 6,
    BottomRight = 7,
    Center = 8,
}

/// <summary>How high a banner is: small and large ones are fixed, the others are higher on screens larger than a phone's.</summary>
public enum BannerSize
{
    Undefined = 0,
    Small = 1,
    Normal = 2,
    Large = 3,

    /// <summary>As the screen has room.</summary>
    Smart = 4,
}

/// <summary>How high a banner is and where it hangs. Its height is the same on the glass of every device.</summary>
public static class BannerUtil
{
    private const float LOW = 50;
    private const float HIGH = 90;

    /// <summary>The shorter side of the largest phones, in density-independent pixels.</summary>
    private const float PHONE = 720;

    public static float GetBannerHeightInDensityPixels(BannerSize bannerSize) => bannerSize switch
    {
        BannerSize.Undefined or BannerSize.Small => LOW,
        // A wide window that stands for a phone comes out at exactly this many, but for the last digits.
        BannerSize.Normal or BannerSize.Smart => MathF.Round(Math.Min(Screen.Width, Screen.Height) / Screen.Density) <= PHONE ? LOW : HIGH,
        BannerSize.Large => HIGH,
        _ => throw new ArgumentOutOfRangeException(nameof(bannerSize), bannerSize, null),
    };

    /// <returns>In pixels of the screen.</returns>
    public static float GetBannerHeight(BannerSize bannerSize) => Screen.Density * GetBannerHeightInDensityPixels(bannerSize);

    public static AnchorPresets ToAnchorPreset(BannerPosition bannerPosition) => bannerPosition switch
    {
        BannerPosition.None or BannerPosition.All or BannerPosition.Bottom => AnchorPresets.BottomCenter,
        BannerPosition.Top => AnchorPresets.TopCenter,
        BannerPosition.TopLeft => AnchorPresets.TopLeft,
        BannerPosition.TopRight => AnchorPresets.TopRight,
        BannerPosition.BottomLeft => AnchorPresets.BottomLeft,
        BannerPosition.BottomRight => AnchorPresets.BottomRight,
        BannerPosition.Center => AnchorPresets.MiddleCenter,
        _ => throw new ArgumentOutOfRangeException(nameof(bannerPosition), bannerPosition, null),
    };

    /// <summary>A banner hangs by the same point of itself as of the screen.</summary>
    public static PivotPresets ToPivotPreset(BannerPosition bannerPosition) => (PivotPresets)ToAnchorPreset(bannerPosition);
}

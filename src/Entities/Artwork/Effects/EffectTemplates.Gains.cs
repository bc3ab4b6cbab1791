using Engine.Drawing;
using Engine.Objects;

namespace Entities.Artwork.Effects;

/// <summary>What goes well: merged towers, repairs, coins.</summary>
public static partial class EffectTemplates
{
    private static readonly Color Gold = Color.Of(0xFFC648);
    private static readonly Color PaleGold = Color.Of(0xFFF0B0);
    private static readonly Color Cyan = Color.Of(0x3AB8FF);
    private static readonly Color PaleCyan = Color.Of(0xC0F6FF);
    private static readonly Color Green = Color.Of(0x2FCB6B);
    private static readonly Color PaleGreen = Color.Of(0xB8FFD0);

    /// <summary>Two towers became one of the second tier.</summary>
    public static readonly Template<ParticleSystem> MergeFlash = new("Effects/MergeFlash", () => Compose(
        "MergeFlash",
        radius: .8f,
        Light("soft-disc", PaleCyan.WithAlpha(.4f), size: .9f, seconds: .12f),
        FlatRing(Cyan, seconds: .45f),
        Sparks(14, PaleCyan, Cyan, speed: (1, 2.6f)),
        Glints(6, PaleCyan, Cyan)));

    /// <summary>Two towers became one of the highest tier.</summary>
    public static readonly Template<ParticleSystem> GoldenMergeFlash = new("Effects/GoldenMergeFlash", () => Compose(
        "GoldenMergeFlash",
        radius: 1,
        Light("soft-disc", PaleGold.WithAlpha(.4f), size: 1, seconds: .14f),
        Light("star", Gold.WithAlpha(.6f), size: 1.7f, seconds: .28f),
        FlatRing(Gold, seconds: .5f),
        FlatRing(Fire, seconds: .6f, delay: .1f),
        Sparks(26, PaleGold, Gold, speed: (1.4f, 3.6f)),
        Glints(12, PaleGold, Gold)));

    public static readonly Template<ParticleSystem> RepairGlints = new("Effects/RepairGlints", () => Compose(
        "RepairGlints", radius: .5f, FlatRing(Green, seconds: .5f), Glints(6, PaleGreen, Green)).WithSound("SFX_Repaired"));

    /// <summary>A dome sends its charge into the ship's shield.</summary>
    public static readonly Template<ParticleSystem> ShieldFlare = new("Effects/ShieldFlare", () => Compose(
        "ShieldFlare",
        radius: .7f,
        Light("soft-disc", Cyan.WithAlpha(.3f), size: 1.1f, seconds: .35f),
        FlatRing(Cyan, seconds: .55f),
        FlatRing(Cyan, seconds: .55f, delay: .12f)).WithSound("SFX_ShieldGained"));

    public static readonly Template<ParticleSystem> CoinGlints = new("Effects/CoinGlints", () => Compose(
        "CoinGlints", radius: .5f, Light("star", Gold.WithAlpha(.7f), size: 1, seconds: .25f), Glints(8, PaleGold, Gold)));

    /// <summary>A charge cell fills the boost bar.</summary>
    public static readonly Template<ParticleSystem> ChargeFlash = new("Effects/ChargeFlash", () => Compose(
        "ChargeFlash",
        radius: .5f,
        Light("soft-disc", Gold.WithAlpha(.25f), size: 1.1f, seconds: .25f),
        FlatRing(Fire, seconds: .4f),
        Sparks(10, PaleGold, Gold, speed: (1.4f, 3))));
}

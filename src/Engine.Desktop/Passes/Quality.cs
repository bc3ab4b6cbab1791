namespace Engine.Desktop.Passes;

internal enum Bloom
{
    None,
    Half,
    Full,
}

/// <summary>How much work goes into a picture.</summary>
/// <param name="Scale">Width of the scene against that of the window. Above 1, edges are smooth.</param>
/// <param name="ShadowTaps">1, 4 or 9 looks at the shadow map; 0 for no shadows.</param>
/// <param name="Bloom">Light that shines over its edges: it is gathered at full size, at half of it or not at all.</param>
internal sealed record Quality(string Name, float Scale, int ShadowMapSize, int ShadowTaps, bool HasOutlines, Bloom Bloom)
{
    /// <summary>The best first.</summary>
    public static readonly Quality[] Steps =
    [
        new("best", 2, 2048, 9, true, Bloom.Full),
        new("high", 1.5f, 2048, 9, true, Bloom.Full),
        new("good", 1, 2048, 9, true, Bloom.Half),
        new("medium", 1, 1024, 4, true, Bloom.Half),
        new("low", 1, 1024, 1, false, Bloom.Half),
        new("lowest", .75f, 1024, 0, false, Bloom.None),
    ];

    /// <summary>For pictures that are kept.</summary>
    public static readonly Quality Picture = Steps[0];
}

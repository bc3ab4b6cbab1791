namespace Engine.Drawing;

/// <summary>What a graphics card tells about itself.</summary>
/// <param name="MemoryBytes">0 when it does not tell.</param>
/// <param name="Features">What it can do: yes or no, or how much.</param>
public sealed record GraphicsFacts(
    string Name, string Vendor, string Version, long MemoryBytes, int LargestTexture, IReadOnlyList<(string Name, object Value)> Features);

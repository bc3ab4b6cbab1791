using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;

namespace Entities.Artwork.Effects;

/// <summary>The light of an explosion on everything around it. It starts at its full intensity whenever it is activated.</summary>
internal sealed class Flash(Light light, float seconds) : Component
{
    private readonly float _intensity = light.Intensity;
    private float _remaining;

    protected override void OnActivate() => Show(1);

    protected override void OnFrame()
    {
        if (_remaining > 0)
            Show(Math.Max(_remaining - Time.Delta / seconds, 0));
    }

    private void Show(float remaining)
    {
        _remaining = remaining;
        light.Intensity = _intensity * remaining * remaining;
    }
}

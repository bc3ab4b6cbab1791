using Engine.Objects;
using Entities.Artwork.Effects;
using Entities.Audio;
using Entities.Level.Attachments;

namespace Entities.Level.Battlefield;

/// <summary>The beams of lasers.</summary>
internal static class BeamTemplates
{
    public static LaserBeamController Add(SceneObject parent, Beam beam, string sound)
    {
        var place = new SceneObject("Beam", parent);
        place.SetActive(false);
        place.Add(new SoundEffectTrigger { _SoundEffects = [new(TriggerEvents.OnEnabled, sound), new(TriggerEvents.OnEnabled, "SFX_BeamHum")] });
        return place.Add(new LaserBeamController { _Beam = place.Add(beam) });
    }
}

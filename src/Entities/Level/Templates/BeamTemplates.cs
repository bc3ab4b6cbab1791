using Engine.Drawing;
using Engine.Objects;
using Entities.Artwork.Effects;
using Entities.Audio;
using Entities.Level.Attachments;

namespace Entities.Level.Templates;

/// <summary>The beams of lasers.</summary>
internal static class BeamTemplates
{
    public static LaserBeamController Add(SceneObject parent, Beam beam, string sound)
    {
        var beamObject = new SceneObject("Beam", parent);
        beamObject.SetActive(false);
        beamObject.Add(new SoundEffectTrigger { _SoundEffects = [new(TriggerEvents.OnEnabled, sound), new(TriggerEvents.OnEnabled, "SFX_BeamHum")] });
        return beamObject.Add(new LaserBeamController
        {
            _Beam = beamObject.Add(beam),
            _Light = new SceneObject("Light", beamObject).Add(new Light { Color = beam.Color, Intensity = 1.5f, Range = 3 }),
        });
    }
}

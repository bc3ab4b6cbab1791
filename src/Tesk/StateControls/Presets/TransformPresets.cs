using System.Numerics;
using Engine.Drawing;
using Engine.Objects;

namespace Tesk.StateControls.Presets;

/// <summary>Puts an object to a place in the world, or within its parent where the data says so.</summary>
public sealed class TransformPositionPreset : AStateValuePreset<Transform, Vector3>
{
    public bool SetLocal;

    protected override void ApplyTo(Transform target)
    {
        if (SetLocal)
            target.LocalPosition = PresetState;
        else
            target.Position = PresetState;
    }
}

/// <summary>Angles around x, y and z in degrees.</summary>
public sealed class TransformRotationPreset : AStateValuePreset<Transform, Vector3>
{
    public bool SetLocal;

    protected override void ApplyTo(Transform target)
    {
        var rotation = PresetState.ToRotation();
        if (SetLocal)
            target.LocalRotation = rotation;
        else
            target.Rotation = rotation;
    }
}

/// <summary>Gives an object another size within its parent, with everything below it.</summary>
public sealed class TransformScalePreset : AStateValuePreset<Transform, Vector3>
{
    protected override void ApplyTo(Transform target) => target.LocalScale = PresetState;
}

/// <summary>Starts particles or stops them, with all systems below unless the data says otherwise.</summary>
public sealed class ParticleSystemPlayingPreset : AStateValuePreset<ParticleSystem, bool>
{
    public bool _WithChildren = true;

    protected override void ApplyTo(ParticleSystem target)
    {
        foreach (var system in _WithChildren ? target.Object.FindAllBelow<ParticleSystem>(includeInactive: true) : [target])
        {
            if (PresetState)
                system.Play();
            else
                system.Stop();
        }
    }
}

/// <summary>Applies the state that another object holds, so that one preset can set off others.</summary>
public sealed class StatePresetApply : AStateValuePreset<StatePresetBehaviour>
{
    protected override void ApplyTo(StatePresetBehaviour target) => target.Apply();
}

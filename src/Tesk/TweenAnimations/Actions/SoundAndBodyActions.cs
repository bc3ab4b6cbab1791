using System.Numerics;
using Engine.Audio;
using Engine.Physics;

namespace Tesk.TweenAnimations.Actions;

/// <summary>Makes one sound louder or softer; 1 is its full volume.</summary>
public sealed class AudioSourceFadeTweenAction : AValueTweenAction<SoundSource, float>
{
    protected override float Get(SoundSource target) => target.Volume;

    protected override void Set(SoundSource target, float value) => target.Volume = value;
}

/// <summary>Plays one sound faster and higher, or slower and deeper.</summary>
public sealed class AudioSourcePitchTweenAction : AValueTweenAction<SoundSource, float>
{
    protected override float Get(SoundSource target) => target.Pitch;

    protected override void Set(SoundSource target, float value) => target.Pitch = value;
}

/// <summary>Changes the volume of a whole group of sounds; the end value is in decibels.</summary>
public sealed class AudioMixerSetFloatTweenAction : AValueTweenAction<SoundGroup, float>
{
    protected override float Get(SoundGroup target) => target.Decibels;

    protected override void Set(SoundGroup target, float value) => target.Decibels = value;
}

/// <summary>Moves a body with all its colliders to a place in the world.</summary>
public sealed class RigidbodyMoveTweenAction : AValueTweenAction<Body, Vector3>
{
    protected override Vector3 Get(Body target) => target.Position;

    protected override void Set(Body target, Vector3 value) => target.Position = value;
}

/// <summary>Moves a body sideways in the world; its other coordinates are left to others.</summary>
public sealed class RigidbodyMoveXTweenAction : AValueTweenAction<Body, float>
{
    protected override float Get(Body target) => target.Position.X;

    protected override void Set(Body target, float value) => target.Position = target.Position with { X = value };
}

/// <summary>Moves a body up or down in the world; its other coordinates are left to others.</summary>
public sealed class RigidbodyMoveYTweenAction : AValueTweenAction<Body, float>
{
    protected override float Get(Body target) => target.Position.Y;

    protected override void Set(Body target, float value) => target.Position = target.Position with { Y = value };
}

/// <summary>Moves a body in depth only; its other coordinates are left to others.</summary>
public sealed class RigidbodyMoveZTweenAction : AValueTweenAction<Body, float>
{
    protected override float Get(Body target) => target.Position.Z;

    protected override void Set(Body target, float value) => target.Position = target.Position with { Z = value };
}

/// <summary>Has a body hop to a place in the world, with all its colliders.</summary>
public sealed class RigidbodyJumpTweenAction : AJumpTweenAction<Body>
{
    protected override Vector3 Get(Body target) => target.Position;

    protected override void Set(Body target, Vector3 value) => target.Position = value;
}

/// <summary>Turns a body with all its colliders to angles in the world.</summary>
public sealed class RigidbodyRotateTweenAction : ARotateTweenAction<Body>
{
    protected override Quaternion Get(Body target) => target.Rotation;

    protected override void Set(Body target, Quaternion value) => target.Rotation = value;
}

/// <summary>Turns a body with all its colliders to face the place where its goal is when the animation is built.</summary>
public sealed class RigidbodyLookAtTweenAction : ALookAtTweenAction<Body>
{
    protected override Vector3 GetPosition(Body target) => target.Position;

    protected override Quaternion Get(Body target) => target.Rotation;

    protected override void Set(Body target, Quaternion value) => target.Rotation = value;
}

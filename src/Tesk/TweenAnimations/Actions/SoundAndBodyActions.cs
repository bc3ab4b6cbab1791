using System.Numerics;
using Engine.Audio;
using Engine.Physics;

namespace Tesk.TweenAnimations.Actions;

public sealed class AudioSourceFadeTweenAction : AValueTweenAction<SoundSource, float>
{
    protected override float Get(SoundSource target) => target.Volume;

    protected override void Set(SoundSource target, float value) => target.Volume = value;
}

public sealed class AudioSourcePitchTweenAction : AValueTweenAction<SoundSource, float>
{
    protected override float Get(SoundSource target) => target.Pitch;

    protected override void Set(SoundSource target, float value) => target.Pitch = value;
}

public sealed class AudioMixerSetFloatTweenAction : AValueTweenAction<SoundGroup, float>
{
    protected override float Get(SoundGroup target) => target.Decibels;

    protected override void Set(SoundGroup target, float value) => target.Decibels = value;
}

public sealed class RigidbodyMoveTweenAction : AValueTweenAction<Body, Vector3>
{
    protected override Vector3 Get(Body target) => target.Position;

    protected override void Set(Body target, Vector3 value) => target.Position = value;
}

public sealed class RigidbodyMoveXTweenAction : AValueTweenAction<Body, float>
{
    protected override float Get(Body target) => target.Position.X;

    protected override void Set(Body target, float value) => target.Position = target.Position with { X = value };
}

public sealed class RigidbodyMoveYTweenAction : AValueTweenAction<Body, float>
{
    protected override float Get(Body target) => target.Position.Y;

    protected override void Set(Body target, float value) => target.Position = target.Position with { Y = value };
}

public sealed class RigidbodyMoveZTweenAction : AValueTweenAction<Body, float>
{
    protected override float Get(Body target) => target.Position.Z;

    protected override void Set(Body target, float value) => target.Position = target.Position with { Z = value };
}

public sealed class RigidbodyJumpTweenAction : AJumpTweenAction<Body>
{
    protected override Vector3 Get(Body target) => target.Position;

    protected override void Set(Body target, Vector3 value) => target.Position = value;
}

public sealed class RigidbodyRotateTweenAction : ARotateTweenAction<Body>
{
    protected override Quaternion Get(Body target) => target.Rotation;

    protected override void Set(Body target, Quaternion value) => target.Rotation = value;
}

public sealed class RigidbodyLookAtTweenAction : ALookAtTweenAction<Body>
{
    protected override Vector3 GetPosition(Body target) => target.Position;

    protected override Quaternion Get(Body target) => target.Rotation;

    protected override void Set(Body target, Quaternion value) => target.Rotation = value;
}

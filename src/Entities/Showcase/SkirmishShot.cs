using System.Numerics;
using Engine.Frames;
using Engine.Objects;
using Entities.Artwork.Effects;

namespace Entities.Showcase;

/// <summary>Flies to an enemy, straight or in a high bend.</summary>
public sealed class SkirmishShot : Component
{
    private Skirmish _skirmish = null!;
    private SkirmishEnemy _target = null!;
    private Vector3 _start;
    private Vector3 _end;
    private float _share;

    public float Speed { get; init; }

    public float Damage { get; init; }

    /// <summary>How high the middle of the way lies.</summary>
    public float Bend { get; init; }

    public void Fly(Skirmish skirmish, SkirmishEnemy target)
    {
        (_skirmish, _target, _start, _end, _share) = (skirmish, target, Transform.Position, target.Place, 0);
        MoveTo(.01f);
    }

    protected override void OnFrame()
    {
        if (_target.Exists())
            _end = _target.Place;

        _share += Speed * Time.Delta / Math.Max(.1f, Vector3.Distance(_start, _end));
        MoveTo(Math.Min(_share, 1));
        if (_share < 1)
            return;

        if (_target.Exists())
            _target.Hit(Damage);

        _skirmish.Pool.SpawnEffect(Bend > 0 ? EffectTemplates.Blast : EffectTemplates.Hit, _end);
        _skirmish.Pool.Despawn(this);
    }

    private void MoveTo(float share)
    {
        var bend = (_start + _end) / 2 + new Vector3(0, Bend, 0);
        var early = Vector3.Lerp(_start, bend, share);
        var late = Vector3.Lerp(bend, _end, share);
        var way = Vector3.Normalize(late - early);
        Transform.Position = Vector3.Lerp(early, late, share);
        Transform.Rotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(way.X, way.Z), -MathF.Asin(way.Y), 0);
    }
}

using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Entities.Artwork;
using Entities.Artwork.Effects;
using Entities.Level.Attributes;
using Tesk.Core.ExtensionMethods;

namespace Entities.Showcase;

/// <summary>Turns to the nearest enemy and fires at it.</summary>
public sealed class SkirmishTower(Skirmish skirmish, TowerLook look) : Component
{
    private const float BEAM_SECONDS = .3f;
    private const float TURN_SPEED = 5;

    private static readonly Template<SkirmishShot> Shell = new("Showcase/Shell", () =>
    {
        var shell = new SceneObject("Shell");
        shell.Add(new Streak { Color = Color.Of(0xFFB52A, .95f), HeadColor = Color.Of(0xFFF2C0, .9f) });
        return shell.Add(new SkirmishShot { Speed = 13, Damage = 24 });
    });

    private static readonly Template<SkirmishShot> Rocket = new("Showcase/Rocket", () =>
    {
        var rocket = new SceneObject("Rocket");
        rocket.Add(new MeshRenderer(Models.Shot(ShotLook.Rocket)) { CastsShadow = false });
        rocket.Add(new Streak { Length = .6f, Width = .13f, Color = Color.Of(0xFF7A1A, .95f), HeadSize = .2f, HeadColor = Color.Of(0xFFD28A, .9f) });
        rocket.Add(LastingEffects.SmokeTrail());
        return rocket.Add(new SkirmishShot { Speed = 5, Damage = 110, Bend = 2.2f });
    });

    private Beam? _beam;
    private SkirmishEnemy? _target;
    private double _nextShot;
    private double _beamEnd;
    private int _shots;

    public static bool CanShoot(TowerLook look) =>
        look == TowerLook.TwinGun || look == TowerLook.RocketRack || look == TowerLook.PrismLaser || look == TowerLook.RailCannon;

    private Transform Head => Object.FindByPath(Figures.HEAD)!.Transform;

    protected override void OnCreate()
    {
        _nextShot = Time.Now + Chance.Range(.3f, 1.5f);
        if (look != TowerLook.PrismLaser && look != TowerLook.RailCannon)
            return;

        var muzzle = new SceneObject("Muzzle", Head.Object);
        muzzle.Transform.LocalPosition = look.Muzzles[0];
        _beam = muzzle.Add(new Beam());
        if (look == TowerLook.RailCannon)
            (_beam.Color, _beam.DeepColor) = (Color.Of(0x9FE6FF), Color.Of(0x1A7AFF));
    }

    protected override void OnFrame()
    {
        if (!_target.Exists())
            _target = FindTarget();

        if (_beam is not null)
            ShowBeam(_beam);

        if (_target is null || !IsAimed(_target) || Time.Now < _nextShot)
            return;

        if (_beam is not null)
            FireBeam(_target);
        else
            FireShot(_target);
    }

    private SkirmishEnemy? FindTarget()
    {
        SkirmishEnemy? nearest = null;
        float least = look == TowerLook.RailCannon ? 11 : look == TowerLook.PrismLaser ? 10 : 8.5f;
        foreach (var enemy in skirmish.Enemies)
        {
            float distance = Vector3.Distance(enemy.Place, Transform.Position);
            if (distance < least)
                (nearest, least) = (enemy, distance);
        }

        return nearest;
    }

    /// <summary>Turns the head, if it turns at all, and tells when it points at the enemy.</summary>
    private bool IsAimed(SkirmishEnemy target)
    {
        const float NEARLY = .995f;
        if (!look.IsTurning)
            return true;

        var way = target.Place - Head.Position;
        var wanted = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(way.X, way.Z));
        Head.Rotation = Quaternion.Slerp(Head.Rotation, wanted, Math.Min(1, TURN_SPEED * Time.Delta));
        return Math.Abs(Quaternion.Dot(Head.Rotation, wanted)) > NEARLY;
    }

    private void FireBeam(SkirmishEnemy target)
    {
        _beamEnd = Time.Now + BEAM_SECONDS;
        _nextShot = Time.Now + (look == TowerLook.RailCannon ? 1.7f : 1.2f);
        _beam!.End = target.Place;
        target.Hit(look == TowerLook.RailCannon ? 180 : 60);
    }

    private void ShowBeam(Beam beam)
    {
        beam.Strength = (float)Math.Clamp((_beamEnd - Time.Now) / BEAM_SECONDS * 2.5, 0, 1);
        if (_target.Exists())
            beam.End = _target.Place;
    }

    private void FireShot(SkirmishEnemy target)
    {
        bool isRocket = look == TowerLook.RocketRack;
        var muzzle = Head.ToWorld(look.Muzzles[_shots++ % look.Muzzles.Count]);
        _nextShot = Time.Now + (isRocket && _shots % 2 == 0 ? 1.9f : isRocket ? .25f : .16f);
        skirmish.Pool.SpawnEffect(EffectTemplates.MuzzleFlash, muzzle);
        skirmish.Pool.Spawn(isRocket ? Rocket : Shell, muzzle)!.Fly(skirmish, target);
    }
}

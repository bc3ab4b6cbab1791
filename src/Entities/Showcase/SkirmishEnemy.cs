using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Physics;
using Entities.Artwork;
using Entities.Artwork.Effects;
using Entities.View;
using Tesk.Core.ExtensionMethods;

namespace Entities.Showcase;

/// <summary>Flies towards the board until it is shot down or rams it.</summary>
public sealed class SkirmishEnemy(Skirmish skirmish, EnemyLook look) : Component
{
    private const float BOARD_EDGE = 6.2f;
    private const float HIT_SECONDS = .09f;

    private readonly float _fullHealth = IsHeavy(look) ? 2200 : 420;
    private readonly float _speed = look switch { EnemyLook.Dart or EnemyLook.Ram => 1.3f, EnemyLook.Brute => .45f, _ => .85f };
    private readonly float _phase = Chance.Range(0, MathF.Tau);
    private float _health;
    private float _hitSeconds;
    private float _untoldDamage;
    private double _nextNumber;
    private SceneObject _bar = null!;
    private SpriteRenderer _barFill = null!;

    public Vector3 Place => Transform.Position;

    public void Hit(float damage)
    {
        if (_health <= 0)
            return;

        _health -= damage;
        _hitSeconds = HIT_SECONDS;
        _untoldDamage += damage;
        if (_health <= 0)
            Explode();
    }

    protected override void OnCreate()
    {
        _health = _fullHealth;
        _bar = Object.Scene!.Add("HealthBar");
        AddBox(0, new Vector2(Width + .05f, .11f), Palette.Color("text-outline"));
        _barFill = AddBox(1, default, Palette.Color(IsHeavy(look) ? "bar.boss" : "bar.enemy", "bottom"));
    }

    protected override void OnFrame()
    {
        const float SWAY = .25f;
        float swing = (float)Time.Now * 1.3f + _phase;
        var place = Transform.LocalPosition;
        place.Z -= _speed * Time.Delta;
        place.X += (MathF.Cos(swing) * SWAY + PushAside()) * Time.Delta;
        place.Y = .5f + .05f * MathF.Sin((float)Time.Now * 4 + _phase);
        Transform.LocalPosition = place;

        // Tilted towards the viewer, so that the top shows.
        float roll = MathF.Cos(swing) * -15;
        Transform.LocalRotation = new Vector3(0, 180 + roll * .5f, 0).ToRotation() * new Vector3(-12.6f, 0, roll).ToRotation();
        _hitSeconds = Math.Max(0, _hitSeconds - Time.Delta);
        Find<MeshRenderer>()!.Flash = Color.White.WithAlpha(.45f * _hitSeconds / HIT_SECONDS);
        ShowHealth();
        ShowDamage();
        if (place.Z < BOARD_EDGE)
            Explode();
    }

    protected override void OnDispose() => _bar.Destroy();

    /// <summary>Sideways speed away from those that are too close.</summary>
    private float PushAside()
    {
        const float STRENGTH = 2;
        float push = 0;
        foreach (var other in skirmish.Enemies)
        {
            var way = Place - other.Place;
            float room = (Size + other.Size) / 2;
            if (other != this && way.LengthSquared() < room * room)
                push += MathF.CopySign(STRENGTH * (1 - way.Length() / room), way.X);
        }

        return push;
    }

    private static bool IsHeavy(EnemyLook look) => look is EnemyLook.Brute or EnemyLook.Carrier or EnemyLook.Overlord;

    /// <summary>The room that it needs from wing to wing.</summary>
    private float Size => IsHeavy(look) ? 2.7f : 1.9f;

    private float Width => IsHeavy(look) ? 1.1f : .5f;

    private SpriteRenderer AddBox(int order, Vector2 size, Color color) => new SceneObject("Box", _bar).Add(
        new SpriteRenderer { Image = Art.White, FacesViewer = true, SortingOrder = 10 + order, Size = size, Color = color });

    private void ShowHealth()
    {
        float share = Math.Clamp(_health / _fullHealth, 0, 1);
        _bar.SetActive(share < 1);
        _bar.Transform.LocalPosition = Place + new Vector3(0, .6f, IsHeavy(look) ? 1 : .6f);
        _barFill.Size = new Vector2(Width * share, .06f);
        _barFill.Transform.LocalPosition = new Vector3(Width * (share - 1) / 2, 0, 0);
    }

    /// <summary>Many small hits make one number.</summary>
    private void ShowDamage()
    {
        const float SECONDS_BETWEEN = .35f;
        if (_untoldDamage == 0 || Time.Now < _nextNumber)
            return;

        RisingNumber.Show(skirmish, Place, (int)_untoldDamage);
        _untoldDamage = 0;
        _nextNumber = Time.Now + SECONDS_BETWEEN;
    }

    private void Explode()
    {
        _health = 0;
        skirmish.Pool.SpawnEffect(IsHeavy(look) ? EffectTemplates.LargeExplosion : EffectTemplates.Explosion, Place);
        skirmish.Remove(this);
    }
}

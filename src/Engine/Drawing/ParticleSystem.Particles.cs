using System.Numerics;
using Engine.Frames;

namespace Engine.Drawing;

public sealed partial class ParticleSystem
{
    // Of its own, so that looks change nothing in the game's chances.
    private static Random _random = new(1);

    private Particle[] _particles = [];
    private int _count;
    private float _age;
    private float _burstsUntil;
    private float _due;

    static ParticleSystem() => GameLoop.Ended += static () => _random = new Random(1);

    protected internal override void Write(WorldQuads quads)
    {
        var toWorld = MovesWithObject ? Transform.LocalToWorld : Matrix4x4.Identity;
        foreach (ref readonly var particle in _particles.AsSpan(0, _count))
        {
            float share = particle.Age / particle.Lifetime;
            float radius = particle.Size * float.Lerp(1, Growth, share * (2 - share));
            var color = particle.Color.WithAlpha(particle.Color.A * MathF.Pow(1 - share, Fade));
            var place = Vector3.Transform(particle.Place, toWorld);
            if (StreakSeconds > 0)
                quads.Line(this, place - Vector3.TransformNormal(particle.Way, toWorld) * StreakSeconds, place, radius, color, grows: true);
            else if (LiesFlat)
                quads.Quad(this, place, Vector3.UnitX * radius, Vector3.UnitZ * radius, color);
            else
                quads.Facing(this, place, radius, color, particle.Turn);
        }
    }

    private void Begin()
    {
        IsPlaying = true;
        _age = -StartDelay;
        _burstsUntil = _age - 1;
        _due = 0;
        LetOut(0);
    }

    private void LetOut(float seconds)
    {
        _age += seconds;
        bool isMoreToCome = Loops || Rate > 0;
        foreach (var (time, count) in Bursts)
        {
            isMoreToCome |= time > _age;
            if (time > _burstsUntil && time <= _age)
                Emit(count);
        }

        _burstsUntil = _age;
        _due += Rate * Math.Clamp(_age, 0, seconds);
        Emit((int)_due);
        _due -= (int)_due;
        if (isMoreToCome && _age < Duration)
            return;

        IsPlaying = Loops;
        _age -= Duration;
        _burstsUntil = -1;
    }

    private void Add(Color? color)
    {
        if (_count == _particles.Length)
            Array.Resize(ref _particles, Math.Max(8, _count * 2));

        float scale = MovesWithObject ? 1 : Transform.WorldScale.X;
        var way = AnyWay();
        var place = way * Distance.At(Next()) * scale;
        if (!MovesWithObject)
            (way, place) = (Vector3.Transform(way, Transform.Rotation), Transform.Position + Vector3.Transform(place, Transform.Rotation));

        _particles[_count++] = new Particle
        {
            Place = place,
            Way = way * Speed.At(Next()) * scale,
            Lifetime = Math.Max(.001f, Lifetime.At(Next())),
            Size = Size.At(Next()) * scale,
            Turn = Turn.At(Next()),
            Spin = Spin.At(Next()),
            Color = color ?? (OtherColor is { } other ? Color.Lerp(Color, other, Next()) : Color),
        };
    }

    private void Move(float seconds)
    {
        int kept = 0;
        float keptSpeed = MathF.Pow(1 - Math.Clamp(Drag, 0, 1), seconds);
        for (int i = 0; i < _count; i++)
        {
            ref var particle = ref _particles[i];
            particle.Age += seconds;
            if (particle.Age >= particle.Lifetime)
                continue;

            particle.Way = particle.Way * keptSpeed + Acceleration * seconds;
            particle.Place += particle.Way * seconds;
            particle.Turn += particle.Spin * seconds;
            if (kept < i)
                _particles[kept] = particle;

            kept++;
        }

        _count = kept;
    }

    /// <summary>A direction within the cone around z, even over the sphere.</summary>
    private Vector3 AnyWay()
    {
        float ahead = float.Lerp(1, MathF.Cos(float.DegreesToRadians(Cone)), Next());
        float aside = MathF.Sqrt(Math.Max(0, 1 - ahead * ahead));
        var (sin, cos) = MathF.SinCos(Next() * MathF.Tau);
        return new Vector3(cos * aside, sin * aside, ahead);
    }

    private static float Next() => _random.NextSingle();

    private struct Particle
    {
        public Vector3 Place;
        public Vector3 Way;
        public float Age;
        public float Lifetime;
        public float Size;
        public float Turn;
        public float Spin;
        public Color Color;
    }
}

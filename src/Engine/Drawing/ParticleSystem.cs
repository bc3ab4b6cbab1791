using System.Numerics;
using Engine.Frames;

namespace Engine.Drawing;

/// <summary>Particles that come out at a time, on request or in a stream. Sizes and speeds grow with the object's scale.</summary>
public sealed partial class ParticleSystem : AEffect
{
    private readonly List<ParticleSystem> _systems = [];

    /// <summary>How long particles come out.</summary>
    public float Duration { get; set; } = 1;

    public float StartDelay { get; set; }

    /// <summary>Begins anew after its duration.</summary>
    public bool Loops { get; set; }

    /// <summary>Whether it plays as soon as it is active.</summary>
    public bool PlaysByItself { get; set; } = true;

    /// <summary>Runs on in a pause and at the same speed when the game is sped up.</summary>
    public bool UsesRealTime { get; set; }

    /// <summary>Particles a second.</summary>
    public float Rate { get; set; }

    /// <summary>Numbers of particles that come out together, by seconds after the start.</summary>
    public List<(float Time, int Count)> Bursts { get; } = [];

    /// <summary>Seconds that a particle lives.</summary>
    public Spread Lifetime { get; set; } = 1;

    /// <summary>Radius at birth.</summary>
    public Spread Size { get; set; } = .1f;

    /// <summary>The radius at the end, as a share of that at birth; reached fast at first.</summary>
    public float Growth { get; set; } = 1;

    public Color Color { get; set; } = Color.White;

    /// <summary>Each particle takes a colour between <see cref="Color"/> and this one.</summary>
    public Color? OtherColor { get; set; }

    /// <summary>How it fades: 0 not at all, 1 evenly, 2 fast at first.</summary>
    public float Fade { get; set; } = 1;

    /// <summary>Radians.</summary>
    public Spread Turn { get; set; }

    /// <summary>Radians a second.</summary>
    public Spread Spin { get; set; }

    /// <summary>How far from the middle particles start.</summary>
    public Spread Distance { get; set; }

    public Spread Speed { get; set; }

    /// <summary>The share of its speed that a particle loses in a second.</summary>
    public float Drag { get; set; }

    /// <summary>Change of speed in a second, in the world.</summary>
    public Vector3 Acceleration { get; set; }

    /// <summary>Degrees around the object's forward direction into which particles fly; 180 is everywhere.</summary>
    public float Cone { get; set; } = 180;

    /// <summary>Above 0, a particle is a streak as long as its way of so many seconds.</summary>
    public float StreakSeconds { get; set; }

    /// <summary>Particles lie flat on the ground instead of facing the viewer.</summary>
    public bool LiesFlat { get; set; }

    /// <summary>Whether particles move with the object after they came out.</summary>
    public bool MovesWithObject { get; set; }

    /// <summary>From <see cref="Play"/> until the last particle of its duration came out.</summary>
    public bool IsPlaying { get; private set; }

    public int ParticleCount
    {
        get
        {
            int living = 0;
            for (int i = 0; HasParticles && i < _count; i++)
                living += _particles[i].IsAlive(_clock) ? 1 : 0;

            return living;
        }
    }

    /// <summary>Still playing or visible, itself or any system below it.</summary>
    public bool IsAlive
    {
        get
        {
            if (IsPlaying || HasParticles)
                return true;

            foreach (var child in Object.ChildList)
            {
                if (child.FindBelow<ParticleSystem>() is { IsAlive: true })
                    return true;
            }

            return false;
        }
    }

    /// <summary>Starts from the beginning, with all systems below.</summary>
    public void Play() => ForAll(static system => system.Begin());

    /// <summary>No more come out; those that are there live on.</summary>
    public void Stop() => ForAll(static system => system.IsPlaying = false);

    /// <summary>Takes away all particles at once. What plays goes on playing.</summary>
    public void Clear() => ForAll(static system => system._lastEnd = 0);

    /// <summary>Lets particles out now, whether it plays or not.</summary>
    public void Emit(int count, Color? color = null)
    {
        for (int i = 0; i < count; i++)
            Add(color);
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        if (PlaysByItself)
            Begin();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        IsPlaying = false;
        _lastEnd = 0;
    }

    protected override void OnFrame()
    {
        float seconds = UsesRealTime ? Time.UnscaledDelta : Time.Delta;
        _clock += seconds;
        if (IsPlaying)
            LetOut(seconds);
    }

    private void ForAll(Action<ParticleSystem> call)
    {
        _systems.Clear();
        Object.FindAllBelow(_systems);
        foreach (var system in _systems)
            call(system);
    }
}

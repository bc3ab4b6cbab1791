using System.Runtime.CompilerServices;
using Engine.Frames;

namespace Engine.Tweening;

/// <summary>
/// Something that runs along a stretch of time: a value on its way (<see cref="ValueTween{T}"/>) or a
/// <see cref="Sequence"/>. A new one plays by itself from the next tween pass on, and is gone when it has ended. It can
/// be awaited, and a routine can yield it: the wait is over when it completes or is killed.
/// </summary>
public abstract partial class Tween : IRoutineWait
{
    private int _playsSince = Time.FrameCount;
    private double _delayLeft;
    private double _position;
    private int _loop;
    private TaskCompletionSource? _end;
    private TaskCompletionSource? _rewind;

    /// <summary>Seconds of one loop, at the ordinary speed.</summary>
    public double Duration { get; protected set; }

    /// <summary>Seconds of all loops, without the delay; endless when <see cref="Loops"/> is -1.</summary>
    public double FullDuration => Duration == 0 ? 0 : Loops < 0 ? double.PositiveInfinity : Duration * Math.Max(1, Loops);

    /// <summary>Seconds played so far over all loops, without the delay.</summary>
    public double Elapsed => _position;

    /// <summary>False once the tween was killed; it then does nothing more.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPlaying { get; private set; } = true;

    public bool IsBackwards { get; private set; }

    /// <summary>True once the delay was over and the start values were read.</summary>
    public bool IsStarted { get; private set; }

    public bool IsComplete { get; private set; }

    bool IRoutineWait.KeepWaiting => IsAlive && !IsComplete;

    /// <summary>What the tween works on. When that is a scene object or component, the tween ends with it.</summary>
    public object? Target { get; set; }

    /// <summary>Seconds before the start, counted by the tween's own speed.</summary>
    public double Delay
    {
        get;
        set => field = _delayLeft = Math.Max(0, value);
    }

    /// <summary>How often it runs; -1 is without end.</summary>
    public int Loops { get; set; } = 1;

    public LoopKind LoopKind { get; set; }

    public float TimeScale { get; set; } = 1;

    public TweenTiming Timing { get; set; }

    /// <summary>True for real time, which also passes in a pause.</summary>
    public bool IsUnscaled { get; set; }

    /// <summary>Whether the tween is killed when it has run to its end.</summary>
    public bool KillsItself { get; set; } = true;

    public Action? Started { get; set; }

    public Action? Updated { get; set; }

    /// <summary>Called at the end of each loop.</summary>
    public Action? Stepped { get; set; }

    public Action? Completed { get; set; }

    /// <summary>Called when the tween is gone, also after it has completed.</summary>
    public Action? Killed { get; set; }

    /// <summary>Called when the tween is back at its start.</summary>
    public Action? Rewound { get; set; }

    internal Func<float, float>? Curve { get; set; }

    internal Ease Ease { get; set; }

    internal float Overshoot { get; set; } = Easing.DEFAULT_OVERSHOOT;

    internal float Period { get; set; }

    internal Sequence? Owner { get; set; }

    /// <summary>How often an incremental sequence around this tween has run.</summary>
    internal int RepeatsOfOwner { get; set; }

    protected int Repeats => (LoopKind == LoopKind.Incremental ? _loop : 0) + RepeatsOfOwner;

    protected bool IsLinear => Curve is null && Ease is Ease.Unset or Ease.Linear;

    /// <summary>Ends with the tween, whether it completes or is killed.</summary>
    public Task WaitForEnd() => !IsAlive || IsComplete ? Task.CompletedTask : (_end ??= new TaskCompletionSource()).Task;

    /// <summary>Ends when the tween is back at its start or was killed.</summary>
    public Task WaitForRewind() => IsAlive ? (_rewind ??= new TaskCompletionSource()).Task : Task.CompletedTask;

    public TaskAwaiter GetAwaiter() => WaitForEnd().GetAwaiter();

    /// <summary>Reads the start values.</summary>
    protected abstract void Begin();

    /// <summary>Shows the state at a time within one loop.</summary>
    /// <param name="share">The eased way from start to end.</param>
    /// <param name="tells">Whether callbacks inside are run.</param>
    protected abstract void Show(double time, float share, bool tells);

    /// <summary>Goes to that end of the loop at which it is left.</summary>
    protected virtual void LeaveLoop(double time, bool tells)
    {
    }

    /// <summary>Goes to that end of the next loop at which it is entered.</summary>
    protected virtual void EnterLoop(double time)
    {
    }

    /// <summary>After the last callback of a killed tween.</summary>
    protected virtual void OnKilled()
    {
    }
}

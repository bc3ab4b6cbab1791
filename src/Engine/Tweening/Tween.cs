using System.Runtime.CompilerServices;
using Engine.Frames;
using Engine.Objects;

namespace Engine.Tweening;

/// <summary>
/// Something that runs along a stretch of time: a value on its way (<see cref="ValueTween{T}"/>) or a
/// <see cref="Sequence"/>. A new one plays by itself from the next tween pass on, and is gone when it has ended. It can
/// be awaited: the wait is over when it completes or is killed.
/// </summary>
public abstract partial class Tween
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
    public double FullDuration => Duration == 0 ? 0 : Loops < 0 ? double.PositiveInfinity : Duration * Loops;

    /// <summary>Seconds played so far over all loops, without the delay.</summary>
    public double Elapsed => _position;

    /// <summary>False once the tween was killed; it then does nothing more.</summary>
    public bool IsAlive { get; private set; } = true;

    public bool IsPlaying { get; private set; } = true;

    public bool IsBackwards { get; private set; }

    /// <summary>True once the delay was over and the start values were read.</summary>
    public bool IsStarted { get; private set; }

    public bool IsComplete { get; private set; }

    /// <summary>What the tween works on. When that is a scene object or component, the tween ends with it.</summary>
    public object? Target { get; set; }

    /// <summary>A second name to find the tween by.</summary>
    public object? Id { get; set; }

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

    private bool IsAtRest => IsBackwards ? _position == 0 : _position >= FullDuration;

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

    /// <summary>Goes to the end of the loop that is being left, and to the start of the next one.</summary>
    protected virtual void CrossLoop(double end, double start, bool tells)
    {
    }

    /// <summary>After the last callback of a killed tween.</summary>
    protected virtual void OnKilled()
    {
    }

    /// <summary>One tick of the clock.</summary>
    internal void Advance(double seconds)
    {
        if (!IsPlaying || EndsWithTarget())
            return;

        // What passed of this frame before the tween began to play is not its own.
        seconds = _playsSince == Time.FrameCount ? 0 : seconds * TimeScale;
        if (seconds == 0 && IsStarted && !IsAtRest)
            return;

        if (IsBackwards)
        {
            MoveTo(_position - seconds, tells: true);
            return;
        }

        _delayLeft -= seconds;
        if (_delayLeft > 0)
            return;

        seconds = Math.Min(seconds, -_delayLeft);
        _delayLeft = 0;
        MoveTo(_position + seconds, tells: true);
    }

    /// <summary>Moves to a time over all loops.</summary>
    /// <param name="tells">Whether the callbacks inside a sequence are run.</param>
    internal void MoveTo(double position, bool tells)
    {
        if (!IsAlive || EndsWithTarget())
            return;

        bool isHeard = tells || Owner is null;
        if (!IsStarted)
        {
            IsStarted = true;
            Begin();
            if (isHeard)
                Started?.Invoke();
        }

        double from = _position;
        double full = FullDuration;
        position = Math.Clamp(position, 0, full);
        CrossLoops(LoopAt(position), tells);
        _position = position;
        double time = TimeAt(_loop, position - _loop * Duration);
        Show(time, Share(time), tells);
        if (isHeard && IsAlive)
            Updated?.Invoke();

        // A callback may have moved or ended the tween meanwhile.
        if (!IsAlive || _position != position)
            return;

        bool wasComplete = IsComplete;
        IsComplete = position >= full;
        if (IsComplete && !wasComplete)
            ReachEnd(isHeard);
        else if (position == 0 && (from > 0 || IsBackwards))
            ReachStart(isHeard);
    }

    private bool EndsWithTarget()
    {
        if (Target is not IDestroyable { IsDestroyed: true })
            return false;

        Kill();
        return true;
    }

    private int LoopAt(double position)
    {
        int last = Loops < 0 ? int.MaxValue : Math.Max(0, Loops - 1);
        return Duration == 0 ? 0 : (int)Math.Min(position / Duration, last);
    }

    private double TimeAt(int loop, double time) => LoopKind == LoopKind.Yoyo && loop % 2 == 1 ? Duration - time : time;

    private float Share(double time)
    {
        if (Curve is null)
            return Easing.Evaluate(Ease, time, Duration, Overshoot, Period);

        return Curve(Duration > 0 ? (float)(time / Duration) : 1);
    }

    private void CrossLoops(int loop, bool tells)
    {
        while (_loop != loop && IsAlive)
        {
            // A silent jump crosses one end, so that every start value is read, and then lands at its goal.
            int next = !tells ? loop : _loop < loop ? _loop + 1 : _loop - 1;
            bool forwards = _loop < next;
            CrossLoop(TimeAt(_loop, forwards ? Duration : 0), TimeAt(next, forwards ? 0 : Duration), tells);
            _loop = next;
            if (tells)
                Stepped?.Invoke();
        }
    }

    private void ReachEnd(bool isHeard)
    {
        if (Owner is null)
            IsPlaying = false;

        if (isHeard)
        {
            Stepped?.Invoke();
            Completed?.Invoke();
        }

        // A callback may have started it anew.
        if (Owner is null && KillsItself && IsComplete)
            Kill();

        Release(ref _end);
    }

    private void ReachStart(bool isHeard)
    {
        bool arrives = Owner is null && IsBackwards && IsPlaying;
        if (arrives)
            IsPlaying = false;

        if (isHeard)
            Rewound?.Invoke();

        if (arrives && KillsItself && !IsPlaying)
            Kill();

        Release(ref _rewind);
    }

    private static void Release(ref TaskCompletionSource? waiting)
    {
        var ended = waiting;
        waiting = null;
        ended?.TrySetResult();
    }
}

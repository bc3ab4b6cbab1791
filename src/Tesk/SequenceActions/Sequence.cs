namespace Tesk.SequenceActions;

/// <summary>Actions that run one after another, or all at once, with any number of named tracks beside them.</summary>
public sealed partial class Sequence : ASequenceAction, ISequenceContainer
{
    private readonly ActionList<ASequenceAction> _actions = new();
    private readonly ActionList<Sequence> _trackSequences = new();

    public bool RunActionsInParallel { get; set; }

    public bool HasActions() => _actions.Count > 0 || _trackSequences.Count > 0;

    public override void Update(float parentDeltaTime)
    {
        if (IsPaused || IsCompleted)
            return;

        float deltaTime = GetLocalDeltaTime(parentDeltaTime);
        if (ConsumeDelay(deltaTime))
            return;

        if (!IsPlaying)
        {
            Play();
            TryUpdate(0);
            return;
        }

        if (RunActionsInParallel)
            _actions.UpdateAll(deltaTime);
        else
            UpdateInOrder(deltaTime);

        _trackSequences.UpdateAll(deltaTime);
        if (IsPlaying && !HasActions())
            SetAsComplete();
    }

    public override void Play()
    {
        base.Play();
        foreach (var action in AllActions())
        {
            if (action.IsPaused)
                action.Play();
        }
    }

    public override void Pause()
    {
        base.Pause();
        foreach (var action in AllActions())
        {
            if (action.IsPlaying)
                action.Pause();
        }
    }

    /// <summary>A paused sequence counts as completed only when it is played again.</summary>
    public override void Complete(bool withCallbacks)
    {
        foreach (var action in AllActions())
            action.Complete(withCallbacks);

        TryUpdate(0);
    }

    public override void Kill(bool complete)
    {
        foreach (var action in AllActions())
            action.Kill(complete);

        base.Kill(complete);
    }

    /// <summary>Brings to its end what runs at this moment; what waits behind it follows.</summary>
    public void CompleteOnlyPlayingSequences()
    {
        if (!IsPlaying)
            return;

        var playing = _actions.Copy().Where(static action => action.IsPlaying);
        var tracks = _trackSequences.Copy().Where(static track => track.IsPlaying);
        foreach (var action in (RunActionsInParallel ? playing.Reverse() : playing.Take(1)).Concat(tracks).ToArray())
            action.Complete(withCallbacks: true);
    }

    public override void Dispose()
    {
        foreach (var action in AllActions())
            action.Dispose();

        base.Dispose();
    }

    protected override void OnTimeScaleChanged()
    {
        for (int i = 0; i < _actions.Count; i++)
            _actions[i].ParentTimeScale = TimeScale;

        for (int i = 0; i < _trackSequences.Count; i++)
            _trackSequences[i].ParentTimeScale = TimeScale;
    }

    /// <summary>Actions that end at once are followed by the next one in the same frame.</summary>
    private void UpdateInOrder(float deltaTime)
    {
        while (IsPlaying && _actions.Count > 0)
        {
            if (_actions.Update(_actions[0], deltaTime))
                return;
        }
    }

    private ASequenceAction[] AllActions() => [.. _actions.Copy(), .. _trackSequences.Copy()];
}

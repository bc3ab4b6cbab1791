namespace Tesk.SequenceActions.Actions;

/// <summary>Does something in one go, once its delay is over.</summary>
public abstract class ADelayedSequenceAction : ASequenceAction
{
    public override void Update(float parentDeltaTime)
    {
        if (ConsumeDelay(GetLocalDeltaTime(parentDeltaTime)))
            return;

        if (IsIdle)
            Play();

        Complete(withCallbacks: true);
    }

    public override void Complete(bool withCallbacks)
    {
        if (!IsCompleted)
            InvokeAction(withCallbacks);

        base.Complete(withCallbacks);
    }

    protected abstract void InvokeAction(bool withCallbacks);
}

public sealed class CallbackSequenceAction(Action callback) : ADelayedSequenceAction
{
    private Action? _callback = callback;

    /// <summary>The callback runs at most once, also when it fails or completes its own sequence.</summary>
    protected override void InvokeAction(bool withCallbacks)
    {
        var callback = _callback;
        _callback = null;
        if (withCallbacks)
            callback?.Invoke();
    }
}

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

        // What it did may have ended the whole sequence.
        if (IsActive)
            base.Complete(withCallbacks);
    }

    protected abstract void InvokeAction(bool withCallbacks);
}

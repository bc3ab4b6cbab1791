namespace Tesk.SequenceActions;

/// <summary>The time of an action, with its delay and its speed.</summary>
public abstract partial class ASequenceAction
{
    public float Delay
    {
        get;
        set => field = RemainingDelay = value;
    }

    public float RemainingDelay { get; private set; }

    /// <summary>Frames to wait after the delay in seconds.</summary>
    public int FrameDelay
    {
        get;
        set => field = RemainingFrameDelay = value;
    }

    public int RemainingFrameDelay { get; private set; }

    public float TimeScale => LocalTimeScale * ParentTimeScale;

    public float LocalTimeScale
    {
        get;
        set
        {
            field = value;
            OnTimeScaleChanged();
        }
    } = 1;

    internal float ParentTimeScale
    {
        get;
        set
        {
            field = value;
            OnTimeScaleChanged();
        }
    } = 1;

    protected float GetLocalDeltaTime(float parentDeltaTime) => parentDeltaTime * LocalTimeScale;

    /// <summary>The step in which the delay runs out still belongs to it.</summary>
    /// <returns>Whether the action has to wait.</returns>
    protected bool ConsumeDelay(float deltaTime)
    {
        if (RemainingDelay > 0)
            RemainingDelay -= deltaTime;
        else if (RemainingFrameDelay > 0)
            RemainingFrameDelay--;
        else
            return false;

        return true;
    }

    protected virtual void OnTimeScaleChanged()
    {
    }
}

using Engine.Signals;
using Tesk.Conditions;

namespace Tesk.TaskQueue;

/// <summary>Knows a good moment for what waits in a queue.</summary>
public abstract class AQueueTrigger
{
    public ICondition? _Condition;

    public Signal<AQueueTrigger> TriggeredSignal { get; } = new();

    public abstract void RegisterListeners();

    public abstract void UnregisterListeners();

    /// <summary>Names the services that have to be there before the trigger listens.</summary>
    public virtual void PopulateDependencies(HashSet<Type> dependencies)
    {
    }

    /// <summary>Whether the moment still lasts; asked before each task.</summary>
    public virtual bool CheckContinuation() => _Condition.TryEvaluate();

    public void TryTrigger()
    {
        if (_Condition.TryEvaluate())
            TriggeredSignal.Dispatch(this);
    }
}

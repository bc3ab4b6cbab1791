using Engine.Signals;

namespace Tesk.Utils.Signals;

/// <summary>A signal whose listeners are called one by one: what one throws is logged, and the others still hear of it.</summary>
public abstract class BaseSafeSignal<TListener> : ASignal<TListener> where TListener : Delegate
{
    /// <summary>A waiting one-shot listener stays.</summary>
    public override void RemoveListener(TListener callback) => listener = Delegate.Remove(listener, callback);

    protected void CallListeners(Action<TListener> call)
    {
        InvokeSafe(Regular, call);
        InvokeSafe(TakeOnce(), call);
    }

    protected virtual void LogException(Exception exception) => Debug.LogError(exception);

    private void InvokeSafe(TListener? listeners, Action<TListener> call)
    {
        foreach (var callback in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(callback);
            }
            catch (Exception exception)
            {
                LogException(exception);
            }
        }
    }
}

namespace Tesk.Tutorials.WaitUntil;

/// <summary>Something that a step waits for. It listens to the game only while a step needs it.</summary>
public abstract class ATutorialWaitUntil
{
    private Action? _callback;

    /// <param name="callback">Called when it happens, at once when it has, and perhaps again until <see cref="Cancel"/>.</param>
    public void RegisterCallback(Action callback)
    {
        _callback = callback;
        Listen();
    }

    public void Cancel()
    {
        _callback = null;
        StopListening();
    }

    protected abstract void Listen();

    /// <summary>Also called when nothing was listened to.</summary>
    protected abstract void StopListening();

    protected void Happen() => _callback?.Invoke();
}

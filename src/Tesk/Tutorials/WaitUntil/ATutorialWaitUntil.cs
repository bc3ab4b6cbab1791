namespace Tesk.Tutorials.WaitUntil;

/// <summary>Something that a step waits for.</summary>
public abstract class ATutorialWaitUntil
{
    /// <param name="callback">Called when it happens, at once when it has, and perhaps again until <see cref="Cancel"/>.</param>
    public abstract void RegisterCallback(Action callback);

    public abstract void Cancel();
}

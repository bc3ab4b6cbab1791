using Engine.Frames;
using Tesk.Core.GlobalManager;

namespace Tesk.Saving;

/// <summary>
/// Loads storages one after the other. One without a file is written with its defaults before the next begins.
/// </summary>
public static class LoadingUtility
{
    private static readonly Queue<Action> Waiting = [];

    static LoadingUtility() => GameLoop.Ended += Waiting.Clear;

    public static void Load(ADataStorage storage, Action<ISavableObject>? callbackOnFinished = null)
    {
        Waiting.Enqueue(() => Begin(storage, callbackOnFinished));
        if (Waiting.Count == 1)
            Waiting.Peek()();
    }

    private static void Begin(ADataStorage storage, Action<ISavableObject>? callback)
    {
        if (!storage.LoadAsync(OnLoaded))
            Next();

        void OnLoaded(ISavableObject loaded)
        {
            if (storage.SaveFileExists || !storage.SaveAsync(End))
                End(loaded);
        }

        void End(ISavableObject loaded)
        {
            // The others would wait for ever behind one whose callback fails.
            Guard.Call(() => callback?.Invoke(loaded));
            Next();
        }
    }

    private static void Next()
    {
        Waiting.Dequeue();
        if (Waiting.TryPeek(out var next))
            next();
    }
}

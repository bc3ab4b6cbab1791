using Engine.Frames;

namespace Tesk.Saving;

/// <summary>
/// Loads storages one after the other. One without a file is written with its defaults before the next begins.
/// </summary>
public static class LoadingUtility
{
    private static readonly Queue<Action> _waiting = [];

    static LoadingUtility() => GameLoop.Ended += _waiting.Clear;

    public static void Load(ADataStorage storage, Action<ISavableObject>? callbackOnFinished = null)
    {
        _waiting.Enqueue(() => Begin(storage, callbackOnFinished));
        if (_waiting.Count == 1)
            _waiting.Peek()();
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
            callback?.Invoke(loaded);
            Next();
        }
    }

    private static void Next()
    {
        _waiting.Dequeue();
        if (_waiting.TryPeek(out var next))
            next();
    }
}

using System.Collections.Concurrent;

namespace Engine.Desktop.Gpu;

/// <summary>
/// Something on the graphics card. It is freed on the window's thread: when asked, or in the first frame after nobody
/// refers to it any more.
/// </summary>
internal abstract class ACardObject
{
    private static readonly ConcurrentQueue<ACardObject> Lost = new();

    private static int _window;

    private readonly int _ownWindow = _window;
    private bool _isFreed;

    ~ACardObject() => Lost.Enqueue(this);

    /// <summary>False when it was freed or belonged to a window that is closed.</summary>
    public bool IsThere => !_isFreed && _ownWindow == _window;

    public static void FreeLost()
    {
        while (Lost.TryDequeue(out var lost))
            lost.Free();
    }

    /// <summary>Everything went with the window.</summary>
    public static void ForgetAll() => _window++;

    public void Free()
    {
        if (IsThere)
            Unload();

        _isFreed = true;
        GC.SuppressFinalize(this);
    }

    protected abstract void Unload();
}

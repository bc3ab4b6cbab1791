using Engine.Objects;

namespace Players;

/// <summary>
/// Changes the content in memory, in every game that starts until it is disposed. For tests that need numbers of their own, even
/// after a restart.
/// </summary>
public sealed class ContentChange : IDisposable
{
    private readonly Action<GameLoop> _apply;

    public ContentChange(Action apply)
    {
        _apply = _ => apply();
        GameLoop.Started += _apply;
    }

    public void Dispose() => GameLoop.Started -= _apply;
}

using Engine.Assets;
using Engine.Frames;
using Entities.Navigation;
using Tesk.Core.GlobalManager;
using Tesk.TaskQueue;

namespace Entities.Outside;

/// <summary>Delays its queue until the player has done nothing for a while, so that windows don't open under their pointer.</summary>
public sealed class WaitForIdlePlayerTask : AQueueableTask
{
    /// <summary>Counted from the moment the menu became idle, not from the start of the task.</summary>
    [AtLeast(0)]
    public float _Seconds = 1;

    /// <summary>Also ends if the player leaves the menu or opens a window. The queue then stops, and starts again when they are back.</summary>
    public override async Task Execute(CancellationToken token)
    {
        var monitor = AGame.Require<IdleMonitor>();
        await Wait.Until(() => monitor.IdleSeconds >= _Seconds || !monitor.IsMenuIdle, token);
    }
}

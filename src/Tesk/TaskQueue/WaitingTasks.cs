using Engine.Frames;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Tesk.TaskQueue;

/// <summary>Holds its queue up for some frames.</summary>
public sealed class WaitForFramesTask : AQueueableTask
{
    public int _Frames = 1;

    public override async Task Execute(CancellationToken token) => await Wait.Frames(_Frames, token);
}

/// <summary>Holds its queue up for some seconds.</summary>
public sealed class WaitForSecondsTask : AQueueableTask
{
    public float _Time = 1;

    /// <summary>Whether the time also passes in a pause.</summary>
    public bool _IgnoreScale;

    public override async Task Execute(CancellationToken token) => await Wait.Seconds(_Time, _IgnoreScale, token);
}

/// <summary>Lets a window that is leaving get out of the way.</summary>
public sealed class WaitForWindowClosingTask : AQueueableTask
{
    public override Task Execute(CancellationToken token)
    {
        var leaving = AGame.Service<WindowManager>()?.OpenedWindows.LastOrDefault(static window => window.State == WindowState.Closing);
        return leaving?.WaitForClosed().WaitAsync(token) ?? Task.CompletedTask;
    }
}

using Engine.Frames;
using Engine.Logging;
using Testing;

namespace Engine.Tests.Frames;

public sealed class TaskExtensionsTests : IDisposable
{
    private readonly HeadlessGame _game = new();
    private readonly TaskCompletionSource _response = new();
    private readonly CancellationTokenSource _life = new();
    private bool? _hasResponded;
    private Exception? _failure;

    public void Dispose()
    {
        _life.Dispose();
        _game.Dispose();
    }

    [Fact]
    public void A_response_in_time_counts()
    {
        Wait();
        _game.StepSeconds(1);
        _response.SetResult();
        _game.StepFrames();
        Assert.True(_hasResponded);
        Assert.Empty(_game.LogEntries);
    }

    [Fact]
    public void A_failure_in_time_reaches_the_caller()
    {
        Wait();
        _response.SetException(new IOException("Closed."));
        _game.StepFrames();
        Assert.IsType<IOException>(_failure);
        Assert.Empty(_game.LogEntries);
    }

    /// <summary>The time also runs out while the game is paused.</summary>
    [Fact]
    public void A_missing_response_is_reported_once_and_its_late_failure_is_no_error()
    {
        Time.Scale = 0;
        Wait();
        _game.StepSeconds(1.9);
        Assert.Null(_hasResponded);
        _game.StepSeconds(.2);
        Assert.False(_hasResponded);
        var entry = Assert.Single(_game.LogEntries);
        Assert.Equal((LogKind.Warning, "[Server] There was no response within 2 s."), (entry.Kind, entry.Text));
        _response.SetException(new IOException("Closed."));
        Assert.Contains("Closed.", _game.LogEntries[^1].Text);
        Assert.Empty(_game.Errors);
    }

    [Fact]
    public void The_wait_ends_with_the_caller()
    {
        Wait();
        _life.Cancel();
        _game.StepFrames();
        Assert.IsAssignableFrom<OperationCanceledException>(_failure);
    }

    private async void Wait()
    {
        _game.Loop.Enter();
        try
        {
            _hasResponded = await _response.Task.RespondsInTime("Server", _life.Token, seconds: 2);
        }
        catch (Exception exception)
        {
            _failure = exception;
        }
    }
}

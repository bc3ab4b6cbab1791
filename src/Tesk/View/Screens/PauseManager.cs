using Engine.Frames;
using Engine.Input;
using Engine.Objects;
using Engine.Ui;

namespace Tesk.View.Screens;

/// <summary>On a canvas that the back key brings up and that stops the game's time.</summary>
public sealed class PauseManager : Component
{
    private Canvas _canvas = null!;
    private bool _isPaused;
    private float _scaleBefore = 1;

    /// <summary>Pauses, or goes on at the speed of before.</summary>
    public void Pause()
    {
        _canvas.Enabled = _isPaused = !_isPaused;
        if (_isPaused)
            (_scaleBefore, Time.Scale) = (Time.Scale, 0);
        else
            Time.Scale = _scaleBefore;
    }

    public void Quit() => GameLoop.Current.Quit();

    protected override void OnStart()
    {
        _canvas = Find<Canvas>()
            ?? throw new InvalidOperationException($"'{Object.Path}' needs a canvas to pause with.");
        _canvas.Enabled = false;
    }

    protected override void OnFrame()
    {
        if (Keys.WentDown(Keys.BACK))
            Pause();
    }

    /// <summary>The next screen must not stand still because this one was left in a pause.</summary>
    protected override void OnDispose()
    {
        if (_isPaused)
            Time.Scale = _scaleBefore;
    }
}

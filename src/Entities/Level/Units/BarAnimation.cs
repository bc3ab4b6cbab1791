using Engine.Tweening;
using Engine.Ui.Controls;

namespace Entities.Level.Units;

/// <summary>
/// Moves a bar to its new value. Units are hit many times a second, so all changes of a bar share a tween. A change doesn't restart it, or
/// the bar would stand still while a unit is under fire.
/// </summary>
public sealed class BarAnimation(Slider bar, float seconds)
{
    private Tween? _tween;
    private float _progress;
    private float _end;

    public void MoveTo(float value)
    {
        _end = value;
        if (_tween is { IsAlive: true, IsPlaying: true })
            return;

        _progress = 0;
        if (_tween is { IsAlive: true })
            _tween.Restart();
        else
            _tween = Tweens.To(static () => 0f, SetProgress, 1, seconds).SetAutoKill(false).SetTarget(bar);
    }

    public void JumpTo(float value)
    {
        _tween?.Pause();
        bar.Value = value;
    }

    /// <summary>Covers as much of the remaining distance as of the remaining time.</summary>
    private void SetProgress(float progress)
    {
        bar.Value = progress < 1 ? float.Lerp(bar.Value, _end, (progress - _progress) / (1 - _progress)) : _end;
        _progress = progress;
    }
}

using Engine.Tweening;
using Engine.Ui.Controls;

namespace Entities.Level.Units;

/// <summary>Moves a bar to its new value. Units are hit many times a second, so all changes of a bar share a tween.</summary>
public sealed class BarAnimation(Slider bar, float seconds)
{
    private Tween? _tween;
    private float _start;
    private float _end;

    public void MoveTo(float value)
    {
        (_start, _end) = (bar.Value, value);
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

    private void SetProgress(float progress) => bar.Value = float.Lerp(_start, _end, progress);
}

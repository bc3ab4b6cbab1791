using System.Numerics;
using Engine.Input;
using Engine.Objects;

namespace Tesk.View;

/// <summary>Suits itself to the shape of the window, when it becomes active and after each change.</summary>
public abstract class AResponsiveBehaviour : Component
{
    protected override void OnActivate()
    {
        Screen.Changed += Refresh;
        Refresh();
    }

    protected override void OnDeactivate() => Screen.Changed -= Refresh;

    /// <param name="size">In pixels.</param>
    protected abstract void OnResolutionChanged(Vector2 size);

    private void Refresh() => OnResolutionChanged(Screen.Size);
}

/// <summary>Has one form for upright and one for wide windows.</summary>
public abstract class AWidescreenResponsiveBehaviour : AResponsiveBehaviour
{
    /// <summary>Width divided by height; anything above it is wide.</summary>
    public float _ThresholdAspectRatio = .75f;

    private bool? _state;

    public bool State
    {
        get => _state ?? false;
        set
        {
            if (_state == value)
                return;

            _state = value;
            OnWidescreenStateChange(value);
        }
    }

    protected override void OnResolutionChanged(Vector2 size) => State = size.X / size.Y > _ThresholdAspectRatio;

    protected abstract void OnWidescreenStateChange(bool isWide);
}

using Engine.Animation;
using Engine.Frames;
using Engine.Objects;

namespace Tesk.Utils.Animation;

/// <summary>
/// Whenever a state of an animator begins, plays one of its variants instead. For each variant, the animator needs a transition with
/// the parameter and a number from 0.
/// </summary>
public sealed class RandomAnimationBehaviour : Component
{
    public required Animator _Animator;

    /// <summary>The state that represents all variants.</summary>
    public required string _State;

    /// <summary>The number that selects the variant.</summary>
    public required string _ParameterName;
    public int _AnimationsCount = 3;

    private AnimatorState? _variant;

    /// <summary>Raised when the variant has ended or another state replaces it.</summary>
    public event Action? OnStateExitEvent;

    protected override void OnCreate()
    {
        _Animator.StateStarted += OnStateStarted;
        _Animator.StateEnded += OnStateEnded;
    }

    private void OnStateStarted(AnimatorState state)
    {
        if (state.Name != _State)
            return;

        // The same number again would not start anything.
        _Animator.SetNumber(_ParameterName, -1);
        _Animator.SetNumber(_ParameterName, GameRandom.Range(0, _AnimationsCount));
        _variant = _Animator.Current;
    }

    private void OnStateEnded(AnimatorState state)
    {
        if (state != _variant)
            return;

        _variant = null;
        OnStateExitEvent?.Invoke();
    }
}

using Tesk.StateControls.Toggles;

namespace Tesk.TweenAnimations;

/// <summary>Plays one animation when it is turned on and another when it is turned off.</summary>
public sealed class TweenToggleState : AToggleableBehaviour
{
    public TweenAnimationField _EnableAnimation = new();
    public TweenAnimationField _DisableAnimation = new();

    public TweenAnimationField GetAnim(bool state) => state ? _EnableAnimation : _DisableAnimation;

    protected override void UpdateState(bool immediate)
    {
        GetAnim(!_state).Kill();
        if (immediate)
            GetAnim(_state).SetToEnd();
        else
            GetAnim(_state).Play();
    }
}

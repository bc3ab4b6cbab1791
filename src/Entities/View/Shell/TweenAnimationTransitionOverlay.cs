using Engine.Tweening;
using Tesk.Core.GlobalManager;
using Tesk.TweenAnimations;

namespace Entities.View.Shell;

/// <summary>A cover that comes and goes with animations of its own. It starts hidden.</summary>
public sealed class TweenAnimationTransitionOverlay : AServiceManager<TweenAnimationTransitionOverlay>
{
    public required TweenAnimationController _AnimateInTween;
    public required TweenAnimationController _AnimateOutTween;

    public Sequence AnimateIn()
    {
        Object.SetActive(true);
        return _AnimateInTween.Play();
    }

    public Sequence AnimateOut() => _AnimateOutTween.Play().Append(() => Object.SetActive(false));

    protected override void OnCreate()
    {
        base.OnCreate();
        AnimateOut().Complete(withCallbacks: true);
    }
}

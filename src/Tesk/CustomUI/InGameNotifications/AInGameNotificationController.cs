using Engine.Objects;
using Engine.Signals;
using Tesk.SequenceActions;
using Tesk.SequenceActions.Actions;

namespace Tesk.CustomUI.InGameNotifications;

/// <summary>Moves one notice in and out. It is used again for later ones.</summary>
public abstract class AInGameNotificationController : Component
{
    public Signal<AInGameNotificationController> OnComplete { get; } = new();

    public abstract InGameNotificationView View { get; }

    /// <summary>The whole stay on the screen.</summary>
    protected PlainTweenSequenceAction? SequenceAction { get; private set; }

    /// <param name="soundName">Empty for none.</param>
    public abstract void StartAnimation(ISequencer sequencer, string soundName);

    /// <summary>Has the notice go when the animation is over.</summary>
    protected void Play(PlainTweenSequenceAction animation, ISequencer sequencer)
    {
        SequenceAction = animation;
        animation.OnComplete += OnSequenceComplete;
        sequencer.AddSingleImmediate(animation);
    }

    protected override void OnDispose()
    {
        if (SequenceAction is { IsActive: true })
            SequenceAction.Kill(complete: false);

        OnComplete.RemoveAllListeners();
    }

    private void OnSequenceComplete(ISequenceAction action)
    {
        action.OnComplete -= OnSequenceComplete;
        OnComplete.Dispatch(this);
    }
}

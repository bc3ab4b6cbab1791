using Engine.Tweening;

namespace Tesk.CustomUI.MultiViews.Components;

/// <summary>Switches its object on and off.</summary>
public sealed class MultiViewActivateComponent : AMultiViewStateComponent
{
    /// <summary>Seconds that the object stays after its state has ended.</summary>
    public float _HideDelay;

    protected override void OnSetViewState(bool state, bool immediately)
    {
        base.OnSetViewState(state, immediately);
        Tweens.Kill(this);
        if (state || immediately)
            Object.SetActive(state);
        else
            Tweens.Sequence().AppendInterval(_HideDelay).Append(() => Object.SetActive(false)).SetTarget(this);
    }
}

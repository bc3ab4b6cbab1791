using Engine.Assets;
using Engine.Tweening;
using Engine.Ui.Controls;
using Tesk.TweenAnimations;

namespace Tesk.CustomUI.Selectables;

/// <summary>Plays a shared animation for each state on the parts of one control.</summary>
public sealed class TweenSelectableTransition : ASelectableTransition, ITweenReferencesHolder
{
    public TweenSelectableTransitionPreset? _Preset;
    public TweenObjectReferenceValueSet? _References;

    private Sequence? _tweener;

    public override void DoStateTransition(ControlState state, bool instant)
    {
        if (_Preset is null)
            return;

        _tweener?.Kill();
        _tweener = _Preset.CreateSequence(state, _References);
        if (instant)
            _tweener.Kill(complete: true);
    }

    public Dictionary<TweenObjectReference, object?>? GetReferencesDictionary() => _References?.GetReferencesDictionary();
}

/// <summary>An animation for each state of a control. They also run in a pause.</summary>
public sealed class TweenSelectableTransitionPreset : DataAsset
{
    public TweenSequence _NormalAnimation = new();
    public TweenSequence _HighlightedAnimation = new();
    public TweenSequence _PressedAnimation = new();
    public TweenSequence _SelectedAnimation = new();
    public TweenSequence _DisabledAnimation = new();

    public TweenSequence GetTweenSequenceByState(ControlState state) => state switch
    {
        ControlState.Normal => _NormalAnimation,
        ControlState.Highlighted => _HighlightedAnimation,
        ControlState.Pressed => _PressedAnimation,
        ControlState.Selected => _SelectedAnimation,
        ControlState.Disabled => _DisabledAnimation,
        _ => throw new ArgumentOutOfRangeException(nameof(state), state, null),
    };

    public Sequence CreateSequence(ControlState state, TweenObjectReferenceValueSet? references)
    {
        references?.AssignTempReferences();
        try
        {
            return GetTweenSequenceByState(state).CreateSequence().SetUnscaled();
        }
        finally
        {
            references?.ClearTempReferences();
        }
    }
}

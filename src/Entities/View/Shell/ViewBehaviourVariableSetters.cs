using Tesk.DataStructures.Variables;
using Tesk.View;

namespace Entities.View.Shell;

/// <summary>Whether it is the coming or the going of a view that is noted.</summary>
public enum ViewBehaviourEvent
{
    OnShow = 0,
    OnHide = 1,
}

/// <summary>Notes that a view came or went.</summary>
public abstract class AViewBehaviourVariableSetter<T> : AViewBehaviour
{
    public required AVariable<T> _Variable;
    public ViewBehaviourEvent _EventType;
    public required T _SetTo;

    private bool _hasBeenVisible;

    protected override void OnShow()
    {
        base.OnShow();
        if (_EventType == ViewBehaviourEvent.OnShow)
            _Variable.Value = _SetTo;

        _hasBeenVisible = true;
    }

    /// <summary>A view that was never seen can't go.</summary>
    protected override void OnHide()
    {
        base.OnHide();
        if (_EventType == ViewBehaviourEvent.OnHide && _hasBeenVisible)
            _Variable.Value = _SetTo;
    }
}

public sealed class ViewBehaviourBoolVariableSetter : AViewBehaviourVariableSetter<bool>;

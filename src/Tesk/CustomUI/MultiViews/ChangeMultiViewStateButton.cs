using Engine.Objects;
using Engine.Ui.Controls;

namespace Tesk.CustomUI.MultiViews;

/// <summary>Brings a panel into a state when the button of the same object is tapped.</summary>
public sealed class ChangeMultiViewStateButton : Component
{
    public MultiViewMasterController? _MasterController;
    public MultiViewStateID? _TargetState;
    public bool _ChangeImmediately;

    public MultiViewDefinition? Definition => _MasterController.OrNull()?.Definition;

    protected override void OnCreate() => Find<Button>()?.Clicked.AddListener(ChangeState);

    protected override void OnDispose() => Find<Button>()?.Clicked.RemoveListener(ChangeState);

    private void ChangeState() => _MasterController.OrNull()?.SetState(_TargetState, _ChangeImmediately);
}

using Tesk.View;

namespace Tesk.TaskQueue;

/// <summary>Starts when a view appears, and goes on while it is visible.</summary>
public class ViewVisibilityQueueTrigger : AQueueTrigger
{
    public ViewIdentifier _View = null!;

    public override void RegisterListeners() => _View.ShowSignal.AddListener(OnViewShow);

    public override void UnregisterListeners() => _View.ShowSignal.RemoveListener(OnViewShow);

    public override bool CheckContinuation() => base.CheckContinuation() && _View.IsVisible;

    protected void OnViewShow() => TryTrigger();
}

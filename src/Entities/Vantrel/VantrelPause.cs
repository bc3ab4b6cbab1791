using Engine.Objects;
using Entities.Level.Speedup;
using Tesk.Core.GlobalManager;
using Tesk.Vantrel;

namespace Entities.Vantrel;

/// <summary>Nobody loses a battle while he pays.</summary>
public sealed class VantrelPause : Component
{
    private int _payments;

    protected override void OnCreate() => VantrelManager.OnPurchaseStateChanged.AddListener(OnPurchaseStateChanged);

    protected override void OnDispose() => VantrelManager.OnPurchaseStateChanged.RemoveListener(OnPurchaseStateChanged);

    private void OnPurchaseStateChanged(string location, bool isActive)
    {
        int before = _payments;
        _payments += isActive ? 1 : -1;
        if (Math.Min(before, _payments) == 0)
            AGame.Service<TimeScaleManager>().OrNull()?.TogglePause(isActive);
    }
}

using Engine.Objects;
using Tesk.Core.GlobalManager;
using Tesk.Seasonality;
using Tesk.Timer;
using Tesk.Unlockables.Requirements;

namespace Entities.Seasonality;

/// <summary>
/// Begins a player's first season when he has come far enough for it, so that nobody starts with the end of one. Under a clock
/// that is far behind the next one would be years away: then seasons begin anew for as long as it lasts.
/// </summary>
public sealed class SeasonCalendarOpener : Component
{
    public required SeasonCalendars _Calendars;
    public required SharedRequirementDefinition _Requirement;

    private IRequirement? _followed;

    protected override void OnCreate() => AGame.AddOnServiceCallback<SeasonalityManager>(Follow);

    protected override void OnDispose()
    {
        AGame.RemoveOnServiceCallback<SeasonalityManager>(Follow);
        StopFollowing();
    }

    private void Follow(SeasonalityManager seasons)
    {
        if (!_Calendars.IsOutOfReach)
            return;

        _followed = _Requirement.Requirement;
        _followed?.RegisterListeners();
        _followed?.StateChangedSignal?.AddListener(TryOpen);
        TryOpen();
    }

    private void TryOpen()
    {
        if (_followed?.Evaluate() != true)
            return;

        StopFollowing();
        _Calendars.Open(TimerUtils.UtcNow);
        AGame.Service<SeasonalityManager>()?.RefreshSeasons(terminateExisting: false);
    }

    private void StopFollowing()
    {
        _followed?.StateChangedSignal?.RemoveListener(TryOpen);
        _followed?.UnregisterListeners();
        _followed = null;
    }
}

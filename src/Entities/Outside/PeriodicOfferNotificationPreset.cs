using Entities.Economy.Offers;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.DataStructures;
using Tesk.Notifications;
using Tesk.Timer;

namespace Entities.Outside;

/// <summary>Reminds the player when the period of an offer is over and the next one begins.</summary>
public sealed class PeriodicOfferNotificationPreset : LocalNotificationPreset
{
    public ICondition? _condition;
    public PeriodicOfferSelectorDefinitionProvider _Offer = null!;

    /// <summary>How long after the end of the period. Most end at midnight, and nobody wants to be woken.</summary>
    public UTimeSpan _Delay = new();

    /// <summary>The offers are not listed: the reminder is planned when the player leaves, and by then they have loaded.</summary>
    public override void PopulateDependencies(HashSet<Type> dependencies) => dependencies.Add(typeof(ITimerManager));

    public override ScheduleSetup? OnRescheduleRequest(IDictionary<string, string> customData)
    {
        base.OnRescheduleRequest(customData);
        return _condition.TryEvaluate() && _Offer.IsAvailable
            && AGame.Service<ITimerManager>() is { } timers && timers.IsTimerRunning(_Offer.ExpirationTimerID)
            && timers.GetRemainingTimeSpan(_Offer.ExpirationTimerID, out var left)
                ? new ScheduleSetup(left + _Delay)
                : null;
    }
}

using Engine.Objects;
using Tesk.Analytics;
using Tesk.Core.GlobalManager;
using Tesk.Purchasing.Views;

namespace Tesk.Purchasing;

/// <summary>Tells which offers are used at the button on its object.</summary>
public sealed class OfferUsedTracking : Component
{
    public const string OfferConsumedID = "OfferConsumed";

    protected override void OnCreate()
    {
        if (Object.Find<IOfferConsumer>() is { } consumer)
            consumer.OnOfferConsumedEvent += OnConsumed;
        else
            Debug.LogWarning($"[{nameof(OfferUsedTracking)}] IOfferConsumer not found");
    }

    protected override void OnDispose()
    {
        Object.Find<IOfferConsumer>()?.OnOfferConsumedEvent -= OnConsumed;
    }

    private static void OnConsumed(object? sender, OfferConsumedArgs consumed) =>
        AGame.Service<IAnalytics>()?.LogEvent(OfferConsumedID).Param("offer", consumed.OfferID);
}

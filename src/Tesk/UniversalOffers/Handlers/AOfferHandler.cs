using System.Diagnostics.CodeAnalysis;
using Engine.Objects;
using Engine.Signals;

namespace Tesk.UniversalOffers.Handlers;

/// <summary>Sells the offers that are paid in one way.</summary>
public abstract class AOfferHandler : Component
{
    /// <summary>A purchase began or ended, or a video can be watched again: displays look anew.</summary>
    public Signal StateChangedSignal { get; } = new();

    /// <summary>Once for each purchase, when the player has what he bought.</summary>
    public Signal<IBaseOffer, PurchaseContext> OfferPurchased { get; } = new();

    /// <summary>Called while the offer manager loads.</summary>
    public virtual void Initialize()
    {
    }

    public virtual void Disable()
    {
    }

    public abstract bool IsCompatibleWith([NotNullWhen(true)] IBaseOffer? offer);

    /// <summary>Checks what all handlers check. Each then goes on in the callback.</summary>
    public virtual void TryPurchaseOffer(IBaseOffer? offer, PurchaseContext? context, Action<PurchaseContext> callback)
    {
        context ??= PurchaseContext.GetDefaultContext();
        context.State = PurchaseState.Pending;
        if (offer is not { IsAvailable: true } || !IsCompatibleWith(offer))
            context.SetFailed(OfferPurchaseFailureReason.Unknown);

        callback(context);
    }

    /// <summary>Adds the services that have to be there before.</summary>
    public virtual void PopulateDependencies(HashSet<Type> dependencies)
    {
    }

    protected void InvokeStateChanged() => StateChangedSignal.Dispatch();

    protected void InvokeOfferPurchased(IBaseOffer offer, PurchaseContext context) => OfferPurchased.Dispatch(offer, context);
}

/// <typeparam name="T">How the game sees its offers.</typeparam>
public abstract class AOfferHandler<T> : AOfferHandler where T : class, IBaseOffer
{
    public static bool TryCastOffer(IBaseOffer? offer, [NotNullWhen(true)] out T? typedOffer) => (typedOffer = offer as T) is not null;
}

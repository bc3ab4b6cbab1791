using Engine.Signals;
using Tesk.Core.GlobalManager;

namespace Tesk.Modifiers;

/// <summary>The hub of the running game: whoever has stats and whoever changes them meet here.</summary>
public sealed class ModifierManager : AServiceManager<ModifierManager>, IModifierResolver
{
    private readonly Hub _hub = new();

    public Signal ModifiersUpdated => _hub.ModifiersUpdated;

    /// <summary>To be called when the receiver's variables exist.</summary>
    public void AddReceiver(IModifierReceiver receiver) => _hub.AddReceiver(receiver);

    /// <summary>To be called before the receiver goes away or back to its pool.</summary>
    public void RemoveReceiver(IModifierReceiver receiver) => _hub.RemoveReceiver(receiver);

    public void ClearReceivers() => _hub.ClearReceivers();

    public void AddProvider(IModifierProvider? provider) => _hub.AddProvider(provider);

    public void RemoveProvider(IModifierProvider provider) => _hub.RemoveProvider(provider);

    public void ClearProviders() => _hub.ClearProviders();

    public void RefreshCurrentModifiers() => _hub.RefreshCurrentModifiers();

    /// <summary>Providers that are data outlive it and would keep it, with all that it knows, for as long as the program runs.</summary>
    protected override void OnDispose()
    {
        base.OnDispose();
        _hub.Leave();
    }

    private sealed class Hub : ModifierResolver
    {
        public override void AddProvider(IModifierProvider? provider) => Change(() =>
        {
            if (Enter(provider))
                Gather();
        });

        /// <summary>Receivers keep what they have: the game around them is ending.</summary>
        public void Leave() => StopListening();
    }
}

using Engine.Frames;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Global;
using Tesk.CurrencySystem.Pockets;
using Tesk.DataStructures;
using Tesk.GameServices.CloudSave.SyncTriggers;
using Tesk.Serialization;

namespace Entities.CloudSave.SyncTriggers;

/// <summary>When the player's money has come to rest after a change.</summary>
[JsonTypeName("CurrencySyncTrigger")]
public sealed class CurrencySyncTrigger : ASyncTrigger
{
    /// <summary>In whole seconds.</summary>
    public UTimeSpan _SaveDelay = new();

    /// <summary>Null for all.</summary>
    public List<ABaseCurrencyDefinition>? _CurrencyDefinitions;

    private CancellationTokenSource? _cancellationToken;

    public override void Register() => AGame.AddOnServiceCallback<ICurrencyManager>(Follow);

    public override void Unregister()
    {
        AGame.RemoveOnServiceCallback<ICurrencyManager>(Follow);
        AGame.Service<ICurrencyManager>()?.SignalOnCurrencyChange.RemoveListener(OnCurrencyChange);
        Cancel();
    }

    public override void OnDataSynced() => Cancel();

    private void Follow(ICurrencyManager currencies) => currencies.SignalOnCurrencyChange.AddListener(OnCurrencyChange);

    private void OnCurrencyChange(ACurrencyPocket pocket, ICurrencyAmount change)
    {
        if (_CurrencyDefinitions?.Contains(pocket.Definition) == false)
            return;

        NoteProgress();
        Cancel();
        _cancellationToken = new CancellationTokenSource();
        TriggerLater(_cancellationToken.Token).Forget(nameof(CurrencySyncTrigger));
    }

    private async Task TriggerLater(CancellationToken token)
    {
        await Wait.Seconds(Math.Floor(_SaveDelay.Value.TotalSeconds), unscaled: true, token);
        Cancel();
        TriggerSync();
    }

    private void Cancel()
    {
        _cancellationToken?.Cancel();
        _cancellationToken?.Dispose();
        _cancellationToken = null;
    }
}

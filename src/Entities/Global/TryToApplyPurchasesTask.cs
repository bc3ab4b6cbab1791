using Tesk.Core.GlobalManager;
using Tesk.Purchasing;
using Tesk.TaskQueue;

namespace Entities.Global;

/// <summary>Grants what was bought and has not arrived yet.</summary>
public sealed class TryToApplyPurchasesTask : AQueueableTask
{
    public override Task Execute(CancellationToken token)
    {
        AGame.Service<IPurchasingManager>()?.RestoreTransactions();
        return Task.CompletedTask;
    }
}

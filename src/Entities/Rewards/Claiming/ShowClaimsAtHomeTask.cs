using Tesk.Core.GlobalManager;
using Tesk.TaskQueue;

namespace Entities.Rewards.Claiming;

/// <summary>Shows the player what he has got while something else was going on.</summary>
public sealed class ShowClaimsAtHomeTask : AQueueableTask
{
    public override Task Execute(CancellationToken token)
    {
        if (AGame.Service<GlobalRewardClaimer>() is not { } claimer || !claimer.ClaimsForHome.TryDequeue(out var claim))
            return Task.CompletedTask;

        // Home is quiet anew when this one and the chests in it have closed. The next one comes then.
        claimer.OpenClaimWindow(claim);
        throw new InterruptQueueException();
    }
}

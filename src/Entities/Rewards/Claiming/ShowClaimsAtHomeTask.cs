using Tesk.Core.GlobalManager;
using Tesk.TaskQueue;
using Tesk.View.Windows;

namespace Entities.Rewards.Claiming;

/// <summary>Shows the player what he has got while something else was going on.</summary>
public sealed class ShowClaimsAtHomeTask() : AWindowPopupTask(waitForCloseAnimation: true)
{
    public WindowDefinition? _WindowDefinition;

    public override async Task Execute(CancellationToken token)
    {
        while (!token.IsCancellationRequested && AGame.Service<GlobalRewardClaimer>()?.ClaimsForHome.TryDequeue(out var claim) == true)
            await OpenAndWaitForWindowResult(_WindowDefinition, claim);
    }
}

using Tesk.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Entities.Tutorials.Conditions;

/// <summary>Whether a certain window is open. A player who has opened it by himself needs no tutorial for it.</summary>
public sealed class IsWindowOpenCondition : ABoolCondition
{
    public WindowDefinition _WindowDefinition = null!;

    protected override bool GetValue() => AGame.Service<WindowManager>()?.IsWindowOpened(_WindowDefinition) == true;
}

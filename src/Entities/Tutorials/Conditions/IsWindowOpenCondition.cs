using Tesk.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Entities.Tutorials.Conditions;

public sealed class IsWindowOpenCondition : ABoolCondition
{
    public WindowDefinition _WindowDefinition = null!;

    protected override bool GetValue() => AGame.Service<WindowManager>()?.IsWindowOpened(_WindowDefinition) == true;
}

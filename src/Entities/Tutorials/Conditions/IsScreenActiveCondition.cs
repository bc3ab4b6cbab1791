using Tesk.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.Serialization;
using Tesk.View.Screens;

namespace Entities.Tutorials.Conditions;

[JsonTypeName("IsScreenActiveCondition")]
public sealed class IsScreenActiveCondition : ABoolCondition
{
    public ScreenDefinition _ScreenDefinition = null!;

    protected override bool GetValue() => AGame.Service<ScreenManager>()?.ActiveScreen?.ScreenDefinition == _ScreenDefinition;
}

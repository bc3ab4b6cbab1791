using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Tesk.Tutorials;

public sealed class IsTutorialActiveCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<ITutorialsManager>()?.IsTutorialActive == true;
}

public sealed class HasUncompletedTutorialsCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<ITutorialsManager>()?.HasAnyUncompletedTutorials() == true;
}

public sealed class IsTutorialReadyCondition : ABoolCondition
{
    public ATutorialStepList _Tutorial = null!;

    protected override bool GetValue() => _Tutorial.IsReadyToStart();
}

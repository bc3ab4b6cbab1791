using Tesk.Conditions;
using Tesk.Core.GlobalManager;
using Tesk.Serialization;

namespace Tesk.Tutorials;

[JsonTypeName("TutorialActiveCondition")]
public sealed class IsTutorialActiveCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<ITutorialsManager>()?.IsTutorialActive == true;
}

[JsonTypeName("UncompletedTutsCond")]
public sealed class HasUncompletedTutorialsCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<ITutorialsManager>()?.HasAnyUncompletedTutorials() == true;
}

public sealed class IsTutorialReadyCondition : ABoolCondition
{
    public ATutorialStepList _Tutorial = null!;

    protected override bool GetValue() => _Tutorial.IsReadyToStart();
}

using System.Collections;

namespace Tesk.SequenceActions.Actions;

/// <summary>Holds up what comes after it until somebody says that it is finished.</summary>
public sealed class WaitingSequenceAction : ARoutineSequenceAction
{
    public bool IsFinished { get; set; }

    protected override IEnumerator RoutineMethod()
    {
        while (!IsFinished)
            yield return null;
    }
}

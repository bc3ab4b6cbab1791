using System.Collections;

namespace Tesk.SequenceActions.Actions;

/// <summary>Holds up what comes after it while a condition holds.</summary>
public sealed class WaitWhileSequenceAction(Func<bool> predicate) : ARoutineSequenceAction
{
    protected override IEnumerator RoutineMethod()
    {
        while (predicate())
            yield return null;
    }
}

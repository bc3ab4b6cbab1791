using Engine.Signals;
using Tesk.Tutorials.CompletionFlags;

namespace Tesk.Tutorials;

/// <summary>Runs one tutorial at a time and knows which the player has done.</summary>
public interface ITutorialsManager
{
    bool IsTutorialActive { get; }

    /// <summary>Null while none runs.</summary>
    ATutorialStepList? CurrentTutorialStepList { get; }

    /// <summary>The player sees the first step.</summary>
    Signal TutorialInitialized { get; }

    Signal TutorialDeactivated { get; }

    Signal<TutorialFlag> TutorialCompleted { get; }

    bool TryStartTutorialIfReady(ATutorialStepList stepList, Action? onFinishedCallback = null);

    /// <summary>Does not ask whether it is ready.</summary>
    bool TryStartTutorial(ATutorialStepList stepList, Action? onFinishedCallback = null);

    void SkipCurrentTutorial();

    void SkipAllTutorials();

    void CancelCurrentTutorial();

    bool HasAnyUncompletedTutorials();

    bool IsTutorialFlagCompleted(TutorialFlag flag);

    void SetTutorialFlagCompleted(TutorialFlag flag, bool completed);

    void SetAllTutorialFlagsCompleted(bool completed);
}

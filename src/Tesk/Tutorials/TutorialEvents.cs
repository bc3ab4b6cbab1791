using Tesk.Core.Events;

namespace Tesk.Tutorials;

/// <summary>A tutorial shows the player its first or its next step.</summary>
public readonly record struct EventTutorialStepEntered(ATutorialStepList StepList, int StepIndex) : IEvent;

/// <summary>A tutorial has ended, in whatever way.</summary>
/// <param name="StepIndex">The number of steps when all were taken.</param>
/// <param name="Duration">In milliseconds.</param>
public readonly record struct EventTutorialCompleted(ATutorialStepList StepList, int StepIndex, float Duration) : IEvent;

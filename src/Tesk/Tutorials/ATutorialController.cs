using System.Diagnostics.CodeAnalysis;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Controls;
using Tesk.Core.GlobalManager;
using Tesk.Tutorials.Spotlight;
using Tesk.View.Screens;
using Tesk.View.Windows;

namespace Tesk.Tutorials;

/// <summary>
/// Leads the player through a list of steps and goes when it is through. Nobody gets stuck in it: the finger reaches the real
/// target, windows come before the tutorial, and a step whose target is gone or locked is over.
/// </summary>
public abstract class ATutorialController : Component
{
    private const double PAUSE_SECONDS = .2;

    /// <summary>For a target that is still on its way, such as that of a screen that opens.</summary>
    private const double PATIENCE_SECONDS = 2;

    public required CanvasGroup _Group;
    public required TutorialTouchBlocker _TouchBlocker;
    public required TutorialSpotlightController _TutorialSpotlight;
    public required TutorialBubbleController _BubbleController;

    private readonly CancellationTokenSource _end = new();
    private ATutorialStep? _step;
    private SceneObject? _clickTarget;
    private TutorialPointerEventListener? _clickListener;
    private Action? _onFinished;
    private string? _screen;
    private double _startTime;
    private double _stepTime;
    private double _patienceEnd;

    public ATutorialStepList TutorialStepList { get; private set; } = null!;

    public int CurrentStepIndex { get; private set; }

    public bool IsCurrentStepFinished { get; private set; }

    /// <summary>Begins with the first step that is not done already.</summary>
    public void Initialize(ATutorialStepList stepList, Action? onFinished)
    {
        (TutorialStepList, _onFinished, _startTime) = (stepList, onFinished, Time.UnscaledNow);
        _TouchBlocker.Tapped.AddListener(OnTapped);
        CurrentStepIndex = FindStep(0);
        Run().Forget(GetType().Name);
    }

    public bool TryGetCurrentStep([NotNullWhen(true)] out ATutorialStep? step) => TutorialStepList.TryGetStep(CurrentStepIndex, out step);

    /// <summary>The next frame goes on, when the game is done with whatever ended the step.</summary>
    public void InvokeStepFinish() => IsCurrentStepFinished = true;

    /// <summary>The player does without the rest.</summary>
    public void Skip()
    {
        for (int i = CurrentStepIndex; TutorialStepList.TryGetStep(i, out var step); i++)
        {
            if (!step.CheckAlreadyCompleted())
                Execute(step._ExecuteOnManualSkip);
        }

        Execute(TutorialStepList._SkipActions);
        Cancel();
    }

    /// <summary>Ends it without the actions of the steps that are left, so that it can begin anew.</summary>
    public void Cancel()
    {
        _end.Cancel();
        LetGo();
        FinishTutorial();
    }

    protected override void OnFrame()
    {
        if (_step is not { } step)
            return;

        if (step.IsButtonClickStep && !IsUsable(_clickTarget))
            SetClickTarget(step._ClickTarget!.GetValue() is { } found && IsUsable(found) ? found : null);

        bool isCovered = IsCovered();
        _Group.Alpha = isCovered ? 0 : 1;
        _Group.BlocksPointer = !isCovered;
        if (isCovered || !IsLost(step))
            _patienceEnd = Time.UnscaledNow + PATIENCE_SECONDS;
        else if (Time.UnscaledNow >= _patienceEnd)
            GiveUpStep();

        if (step._StepType == TutorialStepType.WaitForSeconds && Time.UnscaledNow >= _stepTime + step._SecondsToWait)
            InvokeStepFinish();
    }

    protected override void OnDispose()
    {
        _end.Cancel();
        LetGo();
    }

    protected virtual void EnterStep(ATutorialStep step)
    {
        (_step, IsCurrentStepFinished, _stepTime) = (step, false, Time.UnscaledNow);
        _screen = AGame.Service<ScreenManager>()?.CurrentScreenID;
        _patienceEnd = _stepTime + PATIENCE_SECONDS;
        Execute(step._ExecuteOnEnter);
        _TouchBlocker.CatchesPointer = step._BlockRaycasts || step._StepType == TutorialStepType.TapToContinue;
        _BubbleController.ShowBubble(step);
        if (step._OverlayType == TutorialOverlayType.DarkenBg)
            _TutorialSpotlight.FocusAt([], step._SpotlightPadding);
        else if (!step.IsButtonClickStep)
            Light(step, clickTarget: null);

        if (step.IsWaitUntilStep)
            step._WaitUntil?.RegisterCallback(InvokeStepFinish);
        else if (step._StepType == TutorialStepType.None)
            InvokeStepFinish();

        AGame.GlobalEventAggregator?.Trigger(new EventTutorialStepEntered(TutorialStepList, CurrentStepIndex));
    }

    /// <summary>Called with null when there is nothing to point at any more.</summary>
    protected virtual void PointAt(SceneObject? target)
    {
        if (target is not null && _step is { } step)
            Light(step, target);
    }

    private static bool IsUsable(SceneObject? target) => target.Exists() && target.IsActive && target.Find<ASelectable>()?.CanInteract != false;

    private static void Execute(List<ATutorialAction> actions) => actions.ForEach(static action => Guard.Call(action.Execute));

    private void Light(ATutorialStep step, SceneObject? clickTarget)
    {
        if (step._OverlayType != TutorialOverlayType.Spotlight)
            return;

        _TutorialSpotlight.MaxCornerRadius = step._SpotlightMaxCornerRadius;
        _TutorialSpotlight.FocusAt([.. step._AdditionalSpotlightTargets.Select(static reference => reference.GetValue()).Prepend(clickTarget).OfType<SceneObject>()], step._SpotlightPadding);
    }

    private async Task Run()
    {
        while (TryGetCurrentStep(out var step))
        {
            EnterStep(step);
            await Wait.Until(() => IsCurrentStepFinished, _end.Token);
            LeaveStep();
            Execute(step._ExecuteOnExit);
            CurrentStepIndex = FindStep(CurrentStepIndex + 1);
            if (TryGetCurrentStep(out _))
                await Wait.Seconds(PAUSE_SECONDS, unscaled: true, token: _end.Token);
        }

        FinishTutorial();
    }

    private int FindStep(int index)
    {
        while (TutorialStepList.TryGetStep(index, out var step) && step.CheckAlreadyCompleted())
            index++;

        return index;
    }

    /// <summary>Until the next step the screen takes no touches.</summary>
    private void LeaveStep()
    {
        LetGo();
        _TouchBlocker.CatchesPointer = true;
        _BubbleController.HideBubble();
        _TutorialSpotlight.SetFocused(false);
    }

    /// <summary>Nothing in the game answers to the step any more.</summary>
    private void LetGo()
    {
        _step?._WaitUntil?.Cancel();
        _step = null;
        SetClickTarget(null);
    }

    private void FinishTutorial()
    {
        float duration = (float)(Time.UnscaledNow - _startTime) * 1000;
        AGame.GlobalEventAggregator?.Trigger(new EventTutorialCompleted(TutorialStepList, CurrentStepIndex, duration));
        _onFinished?.Invoke();
        Object.Destroy();
        AGame.Service<ITutorialsManager>()?.TutorialDeactivated.Dispatch();
    }

    private void SetClickTarget(SceneObject? target)
    {
        if (_clickTarget == target)
            return;

        _clickListener.OrNull()?.Destroy();
        _clickTarget = _TouchBlocker.Gap = target;
        _clickListener = target?.Add<TutorialPointerEventListener>();
        _clickListener?.Touched.AddListener(OnTargetTouched);
        PointAt(target);
    }

    /// <summary>Whether a window is open that has nothing to do with the step.</summary>
    private bool IsCovered() =>
        AGame.Service<WindowManager>()?.WindowDetailInFocus is { } window && (_clickTarget is null || WindowManager.GetParentWindowDetail(_clickTarget) != window);

    private bool HasScreenChanged() => AGame.Service<ScreenManager>()?.CurrentScreenID != _screen;

    private bool IsLost(ATutorialStep step) => step.IsButtonClickStep ? _clickTarget is null : HasScreenChanged();

    /// <summary>A player who has gone elsewhere will see the tutorial again; otherwise the rest may still make sense.</summary>
    private void GiveUpStep()
    {
        if (HasScreenChanged())
            Cancel();
        else
            InvokeStepFinish();
    }

    private void OnTargetTouched(TutorialPointerClickEvent touch)
    {
        if (_step?._ClickTargetEvent == touch)
            InvokeStepFinish();
    }

    private void OnTapped()
    {
        if (_step is { _StepType: TutorialStepType.TapToContinue } step && Time.UnscaledNow >= _stepTime + step._TapToContinueDelay)
            InvokeStepFinish();
    }
}

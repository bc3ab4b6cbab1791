namespace Tesk.Tutorials;

/// <summary>What ends a step.</summary>
public enum TutorialStepType
{
    TapToContinue = 0,
    ClickButton = 1,

    /// <summary>From one object to another.</summary>
    Drag = 2,
    WaitUntil = 3,
    WaitForSeconds = 4,

    /// <summary>It is over at once; only its actions count.</summary>
    None = 5,

    /// <summary>The click or the wait, whichever comes first.</summary>
    ClickButtonWithExpiration = 6,
}

/// <summary>What lies over the screen during a step.</summary>
public enum TutorialOverlayType
{
    None = 0,
    DarkenBg = 1,

    /// <summary>Dark but for a hole around what the step is about.</summary>
    Spotlight = 2,
}

/// <summary>How the click target of a step stands out.</summary>
public enum TargetHighlightType
{
    RectangularCorners = 0,
    None = 1,
}

/// <summary>Which touch of its target ends a step.</summary>
public enum TutorialPointerClickEvent
{
    Click = 0,
    Up = 1,
    Down = 2,
}

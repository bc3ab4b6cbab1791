using Tesk.Tutorials;

namespace Entities.Tutorials;

/// <summary>Where on the screen the words of a tutorial stand.</summary>
public enum BubblePosition
{
    TopLeft = 0,
    TopRight = 1,
    MidRight = 2,
    BotRight = 3,
    BotLeft = 4,
    MidLeft = 5,
    Center = 6,
}

/// <summary>A step that also says where its bubble stands.</summary>
public sealed class TutorialStep : ATutorialStep
{
    public BubblePosition _BubblePosition = BubblePosition.MidRight;
}

/// <summary>A tutorial that waits for a calm moment.</summary>
public sealed class TutorialStepList : ATutorialStepList<TutorialStep>
{
    /// <summary>How long its conditions hold before it begins, so that it interrupts no effect and no player who knows what to do.</summary>
    public float _CalmSeconds;

    /// <summary>Whether something else may be taught in the menus before the next victory.</summary>
    public bool _MayBeFollowed;
}

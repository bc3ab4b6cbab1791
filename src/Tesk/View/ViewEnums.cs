namespace Tesk.View;

/// <summary>What a view ran last.</summary>
public enum ShowState
{
    Undefined = 0,
    Hidden = 1,
    Showing = 2,
    Shown = 3,
    Hiding = 4,
}

/// <summary>Who ties a view to the parent that shows and hides it.</summary>
public enum ViewBehaviourLinkType
{
    /// <summary>The view itself, to the nearest parent view above it, again whenever it is moved.</summary>
    Dynamic = 0,

    /// <summary>The parent, from its list of manual children.</summary>
    Manual = 1,

    /// <summary>Other code.</summary>
    External = 2,
}

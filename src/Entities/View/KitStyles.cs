namespace Entities.View;

/// <summary>What a button is for. There is one green one on a screen: the next thing to do.</summary>
public enum ButtonColor
{
    /// <summary>Play, start, upgrade, claim, yes.</summary>
    Green,

    /// <summary>The second choice, arrows, speed.</summary>
    Blue,

    /// <summary>Merge and boost.</summary>
    Gold,

    /// <summary>Close, give up, no.</summary>
    Red,

    /// <summary>Pause, settings, keep, skip.</summary>
    Grey,
    Violet,
}

/// <summary>How large a button and its letters are, by how much it matters on its screen.</summary>
public enum ButtonSize
{
    Small,
    Medium,
    Large,

    /// <summary>The play button of the home screen.</summary>
    Huge,
}

/// <summary>The face of a panel, by where it lies and what it holds.</summary>
public enum PanelStyle
{
    Plain,
    Dark,

    /// <summary>Over a running battle.</summary>
    Hud,
    Head,
    Warning,
    Gold,
}

/// <summary>The colour of a card says what it shows.</summary>
public enum CardStyle
{
    Plain,
    Guns,
    Lasers,
    Missiles,
    Support,
    Economy,
    Tier,
    Gold,
    Boost,
    Enemy,
}

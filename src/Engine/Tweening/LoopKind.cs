namespace Engine.Tweening;

/// <summary>How a repeated tween goes on after its end. The numbers are stored in data.</summary>
public enum LoopKind
{
    Restart = 0,

    /// <summary>Back and forth.</summary>
    Yoyo = 1,

    /// <summary>Each time from where the last one ended.</summary>
    Incremental = 2,
}

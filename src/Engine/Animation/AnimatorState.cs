namespace Engine.Animation;

/// <summary>A clip under a name, as one animator plays it.</summary>
public sealed class AnimatorState
{
    internal AnimatorState(string name, AnimationClip clip)
    {
        Name = name;
        Clip = clip;
    }

    public string Name { get; }

    public AnimationClip Clip { get; }

    public float Speed { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>Seconds into the clip, counted on through its loops.</summary>
    public double Time { get; internal set; }

    /// <summary>1 is the end of the clip.</summary>
    public double NormalizedTime => Clip.Length > 0 ? Time / Clip.Length : 1;
}

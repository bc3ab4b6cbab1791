using Engine.Objects;
using Tesk.TweenAnimations;

namespace Entities.Level.Units;

public sealed class AnimationPreset
{
    public string _Key = "";
    public TweenAnimationController _Animation = null!;

    public string Key => _Key;

    public TweenAnimationController Animation => _Animation;
}

/// <summary>A unit's animations by name.</summary>
public sealed class AnimationController : Component
{
    public List<AnimationPreset> _AnimationPresets = [];

    public void PlayAnimation(string key)
    {
        if (_AnimationPresets.Find(preset => preset.Key == key) is { } found)
            found.Animation.Play();
        else
            Debug.LogWarning($"Animation preset with key {key} not found.");
    }
}

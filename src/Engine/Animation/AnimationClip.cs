using Engine.Objects;

namespace Engine.Animation;

/// <summary>Curves for the properties of an object, and calls at set times. Many objects can play one clip.</summary>
public sealed class AnimationClip(string name, double length)
{
    private readonly List<(AnimatedProperty Property, AnimationCurve Curve)> _tracks = [];
    private readonly List<(double Time, Action<SceneObject> Call)> _calls = [];

    public string Name => name;

    /// <summary>Seconds at ordinary speed.</summary>
    public double Length => length;

    public AnimationClip Move(AnimatedProperty property, AnimationCurve curve)
    {
        _tracks.Add((property, curve));
        return this;
    }

    public AnimationClip At(double seconds, Action<SceneObject> call)
    {
        _calls.Add((seconds, call));
        return this;
    }

    /// <summary>Puts an object into its state at a time.</summary>
    /// <param name="weight">Below 1 the object goes only a part of the way there.</param>
    public void Sample(SceneObject target, double seconds, float weight = 1)
    {
        foreach (var (property, curve) in _tracks)
        {
            float value = curve.Evaluate((float)seconds);
            float old = weight < 1 ? property.Get(target) : value;
            property.Set(target, old + (value - old) * weight);
        }
    }

    /// <summary>Runs the calls after one time, up to and with another.</summary>
    internal void RunCalls(SceneObject target, double after, double upTo)
    {
        foreach (var (time, call) in _calls)
        {
            if (time > after && time <= upTo)
                call(target);
        }
    }
}

using Engine.Tweening;
using Tesk.Core.Data;

namespace Tesk.Audio;

/// <summary>How one song gives way to the next.</summary>
public interface ITransitionParameters
{
    /// <summary>Seconds.</summary>
    float Duration { get; }

    Ease InEase { get; }

    Ease OutEase { get; }
}

/// <summary>Without values the change is a cut.</summary>
public sealed class TransitionParameters : ITransitionParameters
{
    public float _Duration;
    public Ease _InEase;
    public Ease _OutEase;

    public TransitionParameters()
    {
    }

    public TransitionParameters(float duration, Ease inEase, Ease outEase) => (_Duration, _InEase, _OutEase) = (duration, inEase, outEase);

    public float Duration => _Duration;

    public Ease InEase => _InEase;

    public Ease OutEase => _OutEase;
}

/// <summary>A change from song to song that is kept as data, so that several players can share it.</summary>
public sealed class TransitionParametersPreset : EnhancedDataAsset, ITransitionParameters
{
    public TransitionParameters _Parameters = new();

    public float Duration => _Parameters.Duration;

    public Ease InEase => _Parameters.InEase;

    public Ease OutEase => _Parameters.OutEase;
}

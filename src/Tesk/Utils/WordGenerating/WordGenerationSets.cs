using System.Globalization;
using System.Numerics;
using Engine.Assets;
using Engine.Frames;
using Tesk.Core.Data;
using Tesk.Utils.Helpers.Random;

namespace Tesk.Utils.WordGenerating;

/// <summary>Where the parts of words come from.</summary>
public abstract class AWordGenerationSet : EnhancedDataAsset
{
    /// <param name="random">Null takes the game's own chance.</param>
    public abstract string GetRandomWordPart(IRandom? random);

    public virtual void ResetState()
    {
    }

    protected override void PlayModeEnded()
    {
        ResetState();
        base.PlayModeEnded();
    }
}

/// <summary>Parts from a written list, such as first names.</summary>
public sealed class SyllableSet : AWordGenerationSet
{
    /// <summary>Whether each one comes once before any comes again.</summary>
    public bool _MinimizeRepetition;
    public List<string> _Syllables = [];

    private List<string>? _shuffled;
    private int _currentIndex;

    public override string GetRandomWordPart(IRandom? random)
    {
        if (!_MinimizeRepetition)
            return _Syllables[random.GlobalRNGIfNull().NextInt(0, _Syllables.Count)];

        if (_shuffled is null)
        {
            // How often a set was begun must not change what the game draws next.
            var chance = Chance.State;
            _shuffled = [.. _Syllables];
            _shuffled.Shuffle(random.GlobalRNGIfNull());
            Chance.State = chance;
        }

        string part = _shuffled[_currentIndex];
        _currentIndex = (_currentIndex + 1) % _shuffled.Count;
        return part;
    }

    public override void ResetState() => (_shuffled, _currentIndex) = (null, 0);

    public override void Check(DataReport report)
    {
        base.Check(report);
        report.Require(_Syllables.Count > 0, nameof(_Syllables), "is empty");
    }
}

/// <summary>Numbers from a range, with zeros in front of the short ones.</summary>
public sealed class RandomNumberSet : AWordGenerationSet
{
    public int _MinDigits = 1;
    public Vector2 _FromTo = new(0, 10000);

    public override string GetRandomWordPart(IRandom? random) =>
        random.GlobalRNGIfNull().NextFloat(_FromTo.X, _FromTo.Y).ToString(new string('0', Math.Max(1, _MinDigits)), CultureInfo.InvariantCulture);
}

/// <summary>One of several sets, with how often it is chosen compared with the others.</summary>
public sealed class WordGenerationPreset
{
    public AWordGenerationSet? _RandomGenerationSets;
    public float _Frequency = 1;
}

/// <summary>Takes a part from one of several sets.</summary>
public sealed class MultiGenerationSet : AWordGenerationSet
{
    public List<WordGenerationPreset?> _Subsets = [];

    public override string GetRandomWordPart(IRandom? random) =>
        _Subsets.Exists(static subset => subset is { _RandomGenerationSets: not null, _Frequency: not 0 })
            ? RandomHelper.RandomWeightedItem(_Subsets, static subset => subset?._Frequency ?? 0, random)!._RandomGenerationSets!.GetRandomWordPart(random)
            : "";

    public override void ResetState()
    {
        foreach (var subset in _Subsets)
            subset?._RandomGenerationSets?.ResetState();
    }
}

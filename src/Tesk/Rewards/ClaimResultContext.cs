using System.Diagnostics.CodeAnalysis;
using Tesk.Core.GlobalManager;

namespace Tesk.Rewards;

/// <summary>What is to be seen of a claim, such as coins that fly. It is shown once, later than the claim.</summary>
public sealed class ClaimResultContext
{
    private readonly List<AClaimResultContextPart> _parts = [];

    public bool AlreadyVisuallyClaimed { get; set; }

    /// <summary>A part that equals one that is here becomes part of it.</summary>
    public void AddContextPart(AClaimResultContextPart newPart)
    {
        if (!_parts.Exists(part => part.TryMerge(newPart)))
            _parts.Add(newPart);
    }

    public void Merge(ClaimResultContext other)
    {
        if (other.AlreadyVisuallyClaimed)
        {
            Debug.LogError("Attempt to merge already visualised contexts!");
            return;
        }

        foreach (var part in other._parts)
            AddContextPart(part);
    }

    public void PerformVisualClaim(VisualSourcePosition source)
    {
        if (AlreadyVisuallyClaimed)
        {
            Debug.LogError("Attempt to perform visual claim on already visually claimed context!");
            return;
        }

        // Set first: a part that fails must not let the others be shown twice.
        AlreadyVisuallyClaimed = true;
        for (int i = 0; i < _parts.Count; i++)
            Guard.Call(() => _parts[i].PerformVisualClaim(source));
    }

    /// <summary>Moves the parts of a kind into a context of their own.</summary>
    public ClaimResultContext ExtractContextParts<T>() where T : AClaimResultContextPart
    {
        var extracted = new ClaimResultContext();
        foreach (var part in _parts.OfType<T>())
            extracted.AddContextPart(part);

        _parts.RemoveAll(part => part is T);
        return extracted;
    }

    public bool TryGetContextPart<T>([NotNullWhen(true)] out T? contextPart) where T : AClaimResultContextPart =>
        (contextPart = _parts.OfType<T>().FirstOrDefault()) is not null;
}

/// <summary>One thing that is to be seen of a claim, such as the coins of one currency.</summary>
public abstract class AClaimResultContextPart
{
    /// <returns>True when this part shows the other one too.</returns>
    public virtual bool TryMerge(AClaimResultContextPart other) => false;

    public abstract void PerformVisualClaim(VisualSourcePosition source);
}

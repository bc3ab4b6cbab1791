namespace Tesk.SequenceActions;

/// <summary>
/// Takes actions that run one after another. Tracks run beside the main list and beside each other; "a.b" is the track b
/// within the track a, and null is the main list.
/// </summary>
public interface ISequenceContainer
{
    void Append(ASequenceAction action, string? track = null);

    void Append(IReadOnlyList<ASequenceAction> actions, string? track = null);

    /// <param name="afterPlayingAction">Whether the action that plays now may end first.</param>
    void Prepend(ASequenceAction action, string? track = null, bool afterPlayingAction = false);

    void Prepend(IReadOnlyList<ASequenceAction> actions, string? track = null, bool afterPlayingAction = false);

    bool ContainsTrackSequence(string track);

    /// <summary>Finds a track of the first level; null when it has ended.</summary>
    Sequence? GetTrackSequence(string track);

    /// <param name="recursive">Whether sequences within the list are searched as well.</param>
    ASequenceAction? GetSequenceAction(int id, bool recursive = false);

    ASequenceAction? GetSequenceAction(string stringID, bool recursive = false);

    ASequenceAction? GetSequenceAction(object objectID, bool recursive = false);
}

namespace Tesk.Audio;

/// <param name="transitionParams">Null for a cut.</param>
/// <param name="forcePlayFromBeginning">Whether a song that could start anywhere starts at its beginning.</param>
public readonly struct PlaybackOptions(ITransitionParameters? transitionParams, bool forcePlayFromBeginning = false)
{
    public static ITransitionParameters DefaultTransitionParams => new TransitionParameters();

    public ITransitionParameters TransitionParams => transitionParams ?? DefaultTransitionParams;

    public bool ForcePlayFromBeginning => forcePlayFromBeginning;
}

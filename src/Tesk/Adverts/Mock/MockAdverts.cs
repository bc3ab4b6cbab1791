namespace Tesk.Adverts.Mock;

/// <summary>What real networks do at times. Tests ask for it.</summary>
[Flags]
public enum MockFaults
{
    None = 0,
    NothingToShow = 1,
    FailsToDisplay = 2,
    AnswersTwice = 4,

    /// <summary>The end of a video is reported after its closing.</summary>
    ClosesFirst = 8,
    AnswersOnOtherThread = 16,
}

/// <summary>
/// A network without companies: it plays what the game has to say of itself, from this device alone. Otherwise it behaves as
/// real ones do: it takes a while, needs a connection, and answers on a later frame.
/// </summary>
public sealed class MockAdverts : AAdverts
{
    public MockFaults Faults
    {
        set
        {
            foreach (var format in Object.Components.OfType<AMockAds>())
                format.Faults = value;
        }
    }
}

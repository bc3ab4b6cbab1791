namespace Tesk.SequenceActions;

/// <summary>Runs a sequence, and actions that stand for themselves, once a frame.</summary>
public interface ISequencer : ISequenceContainer, IDisposable
{
    int ID { get; }

    string? StringID { get; set; }

    bool IsPlaying { get; }

    bool IsPaused { get; }

    /// <summary>Whether nothing is left to be done in the sequence.</summary>
    bool IsCompleted { get; }

    float TimeScale { get; set; }

    /// <summary>Has an action run at once, whatever else runs.</summary>
    void AddSingleImmediate(ISequenceAction action);

    /// <summary>Takes the action out without disposing it.</summary>
    void RemoveSingleImmediate(ISequenceAction action);

    void Pause(bool pause);
}

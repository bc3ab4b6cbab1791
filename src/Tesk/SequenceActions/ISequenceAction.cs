namespace Tesk.SequenceActions;

/// <summary>One step of a sequence, as seen by whoever follows or steers it.</summary>
public interface ISequenceAction : IDisposable
{
    int ID { get; }

    string? StringID { get; }

    object? ObjectID { get; set; }

    bool IsPlaying { get; }

    bool IsPaused { get; }

    bool IsCompleted { get; }

    /// <summary>False once the action was disposed; a reset makes it usable again.</summary>
    bool IsActive { get; }

    /// <summary>In seconds.</summary>
    float Delay { get; set; }

    float RemainingDelay { get; }

    Action<ISequenceAction>? OnPlay { get; set; }

    Action<ISequenceAction>? OnPause { get; set; }

    Action<ISequenceAction>? OnComplete { get; set; }

    Action<ISequenceAction>? OnKill { get; set; }

    Action<ISequenceAction>? OnDisposed { get; set; }

    /// <summary>The action's own speed times that of everything around it.</summary>
    float TimeScale { get; }

    float LocalTimeScale { get; set; }

    void Update(float parentDeltaTime);

    /// <summary>Updates, and logs what goes wrong in it.</summary>
    /// <returns>Whether nothing did.</returns>
    bool TryUpdate(float parentDeltaTime);

    void Play();

    void Pause();

    /// <summary>Brings the action to its end at once.</summary>
    void Complete(bool withCallbacks);

    /// <summary>Ends the action where it stands, or at its end.</summary>
    void Kill(bool complete);
}

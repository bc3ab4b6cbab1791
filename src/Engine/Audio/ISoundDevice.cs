namespace Engine.Audio;

/// <summary>What makes the sounds heard. The game plays the same without one.</summary>
public interface ISoundDevice
{
    /// <summary>
    /// Called at the end of each frame with everything that plays, each voice from its own place on. What is no longer in
    /// the list falls silent.
    /// </summary>
    void Follow(IReadOnlyList<Voice> voices);
}

namespace Engine.Physics;

/// <summary>
/// Hears of colliders that begin or cease to overlap one of its own. Both sides are told, each on the object of the
/// collider and on that of its <see cref="Body"/>, once all contacts of the physics step are found.
/// </summary>
public interface ITriggerListener
{
    void OnTriggerEnter(Collider other);

    /// <summary>Also when the other one was switched off or destroyed.</summary>
    void OnTriggerExit(Collider other);
}

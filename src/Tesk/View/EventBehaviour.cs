using Engine.Objects;

namespace Tesk.View;

/// <summary>What travels up the tree of views: a name and whatever belongs to it.</summary>
public delegate void GameEventAction(string eventID, object? param);

/// <summary>
/// A knot in the tree of views. Events that a child sends climb from parent to parent until one of them stops them.
/// </summary>
public class EventBehaviour : Component
{
    /// <summary>With it a child asks all its parents to let go of it.</summary>
    public const string UNLINK_REQUEST_EVENT = "__UNLINK__";

    private List<EventBehaviour>? _childEventBehaviors;

    /// <summary>Each parent listens to this.</summary>
    public event GameEventAction? OnGameEvent;

    public IReadOnlyList<EventBehaviour> ChildEventBehaviors => _childEventBehaviors ?? [];

    /// <summary>A child may have several parents; each of them hears its events.</summary>
    /// <returns>False when it was linked already.</returns>
    public bool AddChildBehaviour(EventBehaviour child)
    {
        _childEventBehaviors ??= new List<EventBehaviour>(3);
        if (_childEventBehaviors.Contains(child))
            return false;

        child.OnGameEvent += SendGameEvent_Internal;
        _childEventBehaviors.Add(child);
        return true;
    }

    public void RemoveChildBehaviour(EventBehaviour? child)
    {
        if (child.Exists() && _childEventBehaviors?.Remove(child) == true)
            child.OnGameEvent -= SendGameEvent_Internal;
    }

    public void RemoveFromParent() => SendGameEventSkipSelf_Internal(UNLINK_REQUEST_EVENT, this);

    /// <param name="skipSelfHandle">True when only the parents shall see the event.</param>
    public void SendGameEvent(string eventID, object? param = null, bool skipSelfHandle = false)
    {
        if (skipSelfHandle)
            SendGameEventSkipSelf_Internal(eventID, param);
        else
            SendGameEvent_Internal(eventID, param);
    }

    public void SendGameEventSkipSelf_Internal(string eventID, object? param) => OnGameEvent?.Invoke(eventID, param);

    public virtual void SendGameEvent_Internal(string eventID, object? param)
    {
        if (eventID == UNLINK_REQUEST_EVENT)
        {
            RemoveChildBehaviour((EventBehaviour?)param);
            return;
        }

        HandleGameEvent(eventID, out bool stopPropagation, param);
        if (!stopPropagation)
            SendGameEventSkipSelf_Internal(eventID, param);
    }

    public T? GetLastChildBehaviourOfType<T>() where T : EventBehaviour => GetLastChildBehaviourOfType<T>(this);

    public static T? GetLastChildBehaviourOfType<T>(EventBehaviour parent) where T : EventBehaviour =>
        parent._childEventBehaviors?.FindLast(static child => child is T && child.Exists()) as T;

    /// <summary>Reacts to an event of this behaviour or of one below it.</summary>
    protected virtual void HandleGameEvent(string eventID, out bool stopPropagation, object? param) =>
        stopPropagation = false;

    protected override void OnDispose()
    {
        RemoveFromParent();
        foreach (var child in ChildEventBehaviors)
            child.OnGameEvent -= SendGameEvent_Internal;

        _childEventBehaviors = null;
        OnGameEvent = null;
    }
}

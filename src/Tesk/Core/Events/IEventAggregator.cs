namespace Tesk.Core.Events;

/// <summary>Brings events to those who registered for exactly their type. Main thread only.</summary>
public interface IEventAggregator : IDisposable
{
    void RegisterOnce<T>(EventHandler<T> handler, HandlerPriority priority = HandlerPriority.Normal) where T : IEvent;

    /// <summary>A handler registered twice is called twice.</summary>
    void Register<T>(EventHandler<T> handler, HandlerPriority priority = HandlerPriority.Normal, bool registerOnce = false)
        where T : IEvent;

    /// <summary>Removes the oldest equal registration of each priority. A running trigger still calls it.</summary>
    void Unregister<T>(EventHandler<T> handler) where T : IEvent;

    int GetNumberOfHandlers();

    /// <summary>Triggers an event without data, made once and used again.</summary>
    void Trigger(Type eventType);

    /// <summary>A handler that fails ends the trigger, and its failure reaches the caller.</summary>
    void Trigger<T>(T evt) where T : IEvent;

    /// <summary>Reaches the handlers of T instead of those of the event's own type.</summary>
    void TriggerAs<T>(T evt) where T : IEvent;

    /// <summary>For handlers: those of lower priority are not called.</summary>
    void StopPropagation<T>(T evt) where T : IEvent;

    /// <summary>For handlers: nobody else is called.</summary>
    void StopPropagationImmediately<T>(T evt) where T : IEvent;

    bool IsStoppedImmediately<T>(T evt);
}

/// <summary>The one bus of the game, as a service.</summary>
public interface IGlobalEventAggregator : IEventAggregator, IService;

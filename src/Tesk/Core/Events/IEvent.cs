namespace Tesk.Core.Events;

/// <summary>A fact that travels on the event bus. Records are copied for each handler, classes are shared.</summary>
public interface IEvent;

/// <summary>What a listener leaves on the bus to be called with each event of its type.</summary>
public delegate void EventHandler<in T>(T evt) where T : IEvent;

/// <summary>High handlers come first; among equals the newest.</summary>
public enum HandlerPriority
{
    High = 0,
    Normal = 1,
}

namespace Tesk.Core.Events;

/// <summary>A fact that travels on the event bus. Records are copied for each handler, classes are shared.</summary>
public interface IEvent;

public delegate void EventHandler<in T>(T evt) where T : IEvent;

/// <summary>High handlers come first; among equals the newest.</summary>
public enum HandlerPriority
{
    High = 0,
    Normal = 1,
}

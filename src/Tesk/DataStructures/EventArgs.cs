namespace Tesk.DataStructures;

/// <summary>Arguments of an event that has none.</summary>
public class EventArgs
{
    public static readonly EventArgs Empty = new();
}

/// <summary>Hears who raised an event.</summary>
public delegate void BaseEventHandler(object sender);

/// <summary>Hears who raised an event, where only one kind can.</summary>
public delegate void BaseEventHandler<in T>(T sender);

/// <summary>Hears who raised an event that carries nothing else.</summary>
public delegate void EventHandler(object sender, EventArgs args);

/// <summary>Hears who raised an event, and what it carries.</summary>
public delegate void EventHandler<in TEventArgs>(object sender, TEventArgs args);

/// <summary>Hears of an event by two values of any kind, without its sender.</summary>
public delegate void EventHandler<in T, in U>(T first, U second);

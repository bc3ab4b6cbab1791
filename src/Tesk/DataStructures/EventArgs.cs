namespace Tesk.DataStructures;

/// <summary>Arguments of an event that has none.</summary>
public class EventArgs
{
    public static readonly EventArgs Empty = new();
}

public delegate void EventHandler(object sender, EventArgs args);

public delegate void EventHandler<in TEventArgs>(object sender, TEventArgs args);

public delegate void EventHandler<in T, in U>(T first, U second);

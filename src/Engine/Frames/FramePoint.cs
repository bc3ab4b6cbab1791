namespace Engine.Frames;

/// <summary>The points of one frame, in their order.</summary>
public enum FramePoint
{
    /// <summary>Window events, pause, resume, quit; pointer and keys.</summary>
    Input,

    /// <summary>After the <c>OnPhysicsStep</c> hooks of each step: moves, contacts, enter and exit.</summary>
    Physics,

    /// <summary>After the contacts of each step were told.</summary>
    AfterPhysics,

    /// <summary>After all <c>OnFrame</c> hooks: the game root's update handlers and the calls of other threads.</summary>
    Frame,

    /// <summary>Tasks and routines that waited for a frame, a time or a condition go on.</summary>
    Resume,

    Tweens,
    BeforeLate,

    /// <summary>After all <c>OnLateFrame</c> hooks: late tweens.</summary>
    Late,

    Layout,
    AfterLayout,

    /// <summary>Draw lists are built and handed to the back end.</summary>
    Draw,

    /// <summary>Saves are written here; deferred destroys follow.</summary>
    End,
}

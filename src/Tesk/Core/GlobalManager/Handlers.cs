namespace Tesk.Core.GlobalManager;

/// <summary>Called once a frame. Services join by themselves; others by <see cref="AGame.AddUpdateHandler"/>.</summary>
public interface IUpdateHandler
{
    void OnUpdate();
}

/// <summary>Called when the player minimizes or ends the game, and when the window is back.</summary>
public interface IApplicationPauseHandler
{
    void OnApplicationPause(bool paused);
}

/// <summary>Called when the program ends. No service can be found any more.</summary>
public interface IApplicationQuitHandler
{
    void OnApplicationQuit();
}

/// <summary>Called after the frame was drawn, while it is enabled.</summary>
public interface IOnEndOfFrameHandler
{
    /// <summary>Tells the handler and its new enabled value.</summary>
    event Action<object, bool> OnEndOfFrameCallbackChange;

    bool EndOfFrameCallbackEnabled { get; }

    void OnEndOfFrame();
}

/// <summary>Called for each service that comes or goes.</summary>
public interface IServiceRegistrationHandler
{
    void OnServiceRegistered(object service, Type type);

    void OnServiceUnregistered(object service, Type type);
}

using Engine.Objects;
using Tesk.View.Windows;

namespace Tesk.View.Screens;

/// <summary>On a root object of a screen's scene: brings further scenes into it before the screen is set up.</summary>
public interface IAdditionalSceneLoader
{
    Task LoadAdditionalScenes(Scene destinationScene, IReadOnlyList<object?> parameters);
}

/// <summary>On a root object of a screen's scene: is called each time the screen comes up.</summary>
public interface IOnScreenPrepareListener
{
    /// <summary>Lower ones are called first.</summary>
    int GetScreenPreparePriority();

    void OnScreenInit(BaseScreenController screenController);

    /// <summary>After every listener had its first call.</summary>
    void OnScreenStart(BaseScreenController screenController);
}

/// <summary>A screen that wants to hear of every window.</summary>
public interface IWindowManagerUpdateCallback
{
    void OnWindowManagerUpdate(WindowEventType eventType, WindowDetail? windowDetail);
}

/// <summary>The definitions of the screens between which the game changes.</summary>
/// <param name="OldScreen">Null after a reload, and when the old screen is gone already.</param>
public readonly record struct ScreenChangingData(IScreenDefinition NewScreen, IScreenDefinition? OldScreen)
{
    public string NewScreenID => NewScreen.ID;

    public string? OldScreenID => OldScreen?.ID;

    public string NewBaseSceneID => NewScreen.GetSceneAssetName();

    public string? OldBaseSceneID => OldScreen?.GetSceneAssetName();
}

/// <summary>Leads the game from one screen to the next.</summary>
public interface IScreenChangeController
{
    Task Run(IScreenDefinition screenDefinition, IReadOnlyList<object?> parameters);
}

/// <summary>Can lead a change of screens in its own way, such as with a transition, in place of the usual one.</summary>
public interface IScreenChangeControllerProvider
{
    /// <summary>Null when nothing special applies.</summary>
    AScreenChangeController? GetCustomController(ScreenManager screenManager);
}

/// <summary>How one change of screens runs.</summary>
public interface ITransitionPreset
{
    bool WaitForUnloadBeforeLoad { get; }

    int WaitFramesAfterLoad { get; }
}

/// <summary>Chooses how the screen service changes between two screens.</summary>
public interface IScreenTransitionManager : IScreenChangeControllerProvider
{
    ITransitionPreset PrepareTransition(string oldScreenID, string newScreenID);
}

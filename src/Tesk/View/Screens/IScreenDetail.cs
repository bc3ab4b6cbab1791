using Engine.Objects;

namespace Tesk.View.Screens;

/// <summary>What the screen service knows about one screen while the game runs.</summary>
public interface IScreenDetail
{
    IScreenDefinition ScreenDefinition { get; }

    /// <summary>Null while the scene is not loaded.</summary>
    BaseScreenController? ScreenController { get; }

    Scene? LoadedScene { get; }

    bool IsLoaded { get; }

    bool IsLoading { get; }

    bool IsUnloading { get; }

    /// <summary>0 to 1.</summary>
    float LoadProgress { get; }

    ScreenPreloadType PreloadSetting { get; }

    /// <param name="hideAfterLoad">True for a screen that is loaded ahead of its use.</param>
    /// <returns>False when the screen is loading or loaded.</returns>
    bool TryStartLoading(ScreenManager screenManager, bool hideAfterLoad);

    /// <summary>Ends with the load, whatever came of it; see <see cref="IsLoaded"/>.</summary>
    Task WaitForLoadingFinished();

    /// <summary>Makes the scene the one that takes new objects.</summary>
    bool TrySetAsActiveScreen();

    /// <summary>Whether the scene goes when the player leaves the screen.</summary>
    bool IsGoingToBeUnloaded(ScreenManager screenManager);

    /// <summary>Hides the screen and unloads it unless it is kept.</summary>
    Task DisposeScreen(ScreenManager screenManager, bool forceUnload);

    /// <summary>Replaces the scene by a fresh one.</summary>
    Task ReloadScene(ScreenManager screenManager, SceneReloadMode mode);
}

namespace Tesk.View.Screens;

/// <summary>Whether a screen stays loaded when the player leaves it.</summary>
public enum ScreenPreloadType
{
    UnloadOnExit = 0,

    /// <summary>Loaded ahead of its first use and kept.</summary>
    Preload = 1,

    /// <summary>Kept from its first use on.</summary>
    StoreOnFirstLoad = 2,
}

/// <summary>When the screens that ask for it are loaded ahead of their use.</summary>
public enum ScreensPreloadTime
{
    /// <summary>Never; every screen is unloaded when it is left.</summary>
    Disabled = 0,
    OnFirstScreenChange = 3,
    Manual = 4,
    InLoadingCoroutine = 5,
}

/// <summary>In which order a screen's scene is replaced by a fresh one.</summary>
public enum SceneReloadMode
{
    UnloadFullyBeforeLoad = 0,
    UnloadAsyncAndLoadWaitForBoth = 1,
    LoadThenUnloadAsync = 2,
    LoadThenWaitForUnloadAsync = 3,
}

/// <summary>What a screen does while windows cover it.</summary>
public enum ScreenOcclusionMode
{
    NoAction = 0,

    /// <summary>The screen is hidden while windows cover it.</summary>
    Hide = 1,
}

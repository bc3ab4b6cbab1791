namespace Tesk.View.Screens;

/// <summary>
/// Drives one screen: the top of its views, on a root object of its scene. Screens of the game override the hooks.
/// </summary>
public class BaseScreenController
    : ABaseParentViewBehaviour, IMasterViewBehaviour, IScreenRootViewBehaviour, IBackKeyHandler
{
    /// <summary>Keeps the screen out of sight until it is the active one.</summary>
    public bool _HideScreenOnLoad = true;

    public ScreenOcclusionMode _OcclusionMode;

    private bool _firstFocus;

    public bool HideScreenOnLoad => _HideScreenOnLoad;

    /// <summary>The screen has the focus while no window is open.</summary>
    public bool HasFocus { get; private set; }

    /// <summary>Whether windows cover the screen.</summary>
    public bool IsOccluded { get; private set; }

    public bool IsActive { get; private set; }

    /// <summary>The first parameter of a kind; the default value when there is none.</summary>
    public static T? GetParam<T>(IReadOnlyList<object?>? parameters) => (parameters ?? []).OfType<T>().FirstOrDefault();

    public void SetActive(bool active)
    {
        if (IsActive == active)
            return;

        if (!active && IsViewVisible)
            HideScreenInternal();
        else if (active && !(IsOccluded && _OcclusionMode == ScreenOcclusionMode.Hide))
            ShowScreenInternal();

        IsActive = active;
        OnScreenActiveChange(active);
    }

    public void SetOccluded(bool occluded)
    {
        if (IsOccluded == occluded)
            return;

        if (IsActive && _OcclusionMode == ScreenOcclusionMode.Hide)
        {
            if (occluded)
                HideScreenInternal();
            else
                ShowScreenInternal();
        }

        IsOccluded = occluded;
        OnScreenOccludedChange(occluded);
    }

    public void SetFocus(bool focus)
    {
        if (HasFocus == focus)
            return;

        HasFocus = focus;
        OnScreenFocusChange(focus);
        if (!focus || _firstFocus)
            return;

        _firstFocus = true;
        OnScreenReady();
    }

    public void HideScreenAfterLoad()
    {
        HideScreenInternal();
        IsActive = false;
        OnScreenActiveChange(false);
    }

    public void ShowScreenInternal()
    {
        ShowScreen();
        OnShowView(this);
    }

    public void HideScreenInternal()
    {
        HideScreen();
        OnHideView(this);
    }

    /// <summary>After the scene was loaded; the load ends with this task.</summary>
    public virtual Task InitializeScreen() => Task.CompletedTask;

    /// <summary>The screen becomes the active one.</summary>
    /// <param name="parameters">What the caller gave to the change; see <see cref="GetParam{T}"/>.</param>
    public virtual void PrepareScreen(IReadOnlyList<object?> parameters)
    {
    }

    /// <summary>The change to this screen is over.</summary>
    public virtual void OnScreenOpened()
    {
    }

    /// <summary>Once for each opening, when the screen first has the focus.</summary>
    public virtual void OnScreenReady()
    {
    }

    /// <summary>The player leaves the screen. An override calls this.</summary>
    public virtual void OnScreenClosing() => _firstFocus = false;

    /// <summary>The scene is about to be unloaded.</summary>
    public virtual void OnScreenWillDestroy()
    {
    }

    public virtual void HandleBackKeyPress() => Debug.LogWarning($"[{GetType().Name}] Unhandled Back Key Press!");

    protected virtual void OnScreenOccludedChange(bool occluded)
    {
    }

    protected virtual void OnScreenActiveChange(bool active)
    {
    }

    protected virtual void OnScreenFocusChange(bool hasFocus)
    {
    }

    /// <summary>Before the views are shown.</summary>
    protected virtual void ShowScreen()
    {
    }

    /// <summary>Before the views are hidden.</summary>
    protected virtual void HideScreen()
    {
    }
}

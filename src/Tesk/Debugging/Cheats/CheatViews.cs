using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Engine.Ui.Controls;

namespace Tesk.Debugging.Cheats;

/// <summary>A panel with rows.</summary>
public abstract class ACheatsCategoryView : Component
{
    public required RectTransform _Content;

    /// <summary>Its scale is the size of everything in the panel.</summary>
    public Canvas? _Canvas;
}

/// <summary>The main panel: categories within categories.</summary>
public sealed class CheatsCategoryHierarchyView : ACheatsCategoryView
{
    public CanvasGroup? _PanelGroup;
    public CheatPathView? _PathView;

    /// <summary>Keeps taps from the game below.</summary>
    public SceneObject? _ClickBlocker;

    public SceneObject? _OptionsContainer;
    public CheatsSelectionController? _SelectionController;
    public CheatsSearchBarController? _SearchBar;

    /// <summary>Whether a tap beside the panel closes it.</summary>
    public bool _HideOnBkgClick = true;
}

/// <summary>A <see cref="CheatsCustomPanel"/> on the screen.</summary>
public sealed class CheatsCustomPanelView : ACheatsCategoryView
{
    public CanvasGroup? _Group;
    public SimpleDragHandler? _DragHandler;
}

/// <summary>Holds all custom panels.</summary>
public sealed class CheatsCustomPanelsContainer : Component;

/// <summary>The way to the category that is open; each step leads back to it.</summary>
public sealed class CheatPathView : Component
{
    /// <summary>Has a <see cref="CheatCategoryPathDisplay"/>.</summary>
    public ITemplate? _PathButtonTemplate;

    public required RectTransform _PathRoot;
}

/// <summary>One step of the way to the category that is open.</summary>
public sealed class CheatCategoryPathDisplay : Component
{
    public required Label _Title;
    public required Button _Button;
}

/// <summary>The field in which rows are looked for, with a button to empty it.</summary>
public sealed class CheatsSearchBarController : Component
{
    public required TextInput _Input;
    public Button? _ClearButton;
}

/// <summary>Picks rows for a panel of one's own.</summary>
public sealed class CheatsSelectionController : Component
{
    public required Toggle _EditModeToggle;
    public Toggle? _ViewToggle;
    public Button? _ClearButton;
}

public sealed class CheatsToggleOptionsButton : CheatsBaseToggle;

/// <summary>Lets the panels of lines be moved, or not.</summary>
public sealed class CheatsDraggableLogsController : Component
{
    public required CheatsBoolDisplay _Display;
}

public sealed class CheatsUIScaleController : Component
{
    public required CheatsNumberDisplay _Display;
}

public sealed class CheatsUIScaleResetButton : CheatBaseButton;

public sealed class CheatsOpenCloseByShaking : Component;

/// <summary>Players never see it: it leaves at once.</summary>
public sealed class CheatsOpenButton : Component
{
    /// <summary>The category that it opens.</summary>
    public string _CategoryPath = "";

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Destroy();
    }
}

using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Engine.Ui.Controls;
using Engine.Ui.Layout;

namespace Tesk.Debugging.Cheats;

/// <summary>One row of the panel.</summary>
public abstract class CheatDisplayBase : CheatsBaseToggle
{
    public Label? _Title;
    public Image? _Background;
}

/// <summary>Shows a value of one kind.</summary>
public abstract class CheatsValueDisplay : CheatDisplayBase
{
    public Image? _ProgressImage;

    /// <summary>Where several displays fit a value, the highest one is taken.</summary>
    public int _DisplayUsagePriority;

    public int DisplayUsagePriority => _DisplayUsagePriority;
}

/// <summary>A row for a yes or no, with a switch to change it.</summary>
public sealed class CheatsBoolDisplay : CheatsValueDisplay
{
    public required Toggle _ValueToggle;
}

/// <summary>A row with a field for its number, and two buttons for steps.</summary>
public sealed class CheatsNumberDisplay : CheatsValueDisplay
{
    public required NumberSpinnerInputField _Input;
    public IncrementNumberButton? _UpButton;
    public IncrementNumberButton? _DownButton;

    /// <summary>What only makes sense for a value that can be changed.</summary>
    public SceneObject[] _HiddenWhenReadOnly = [];
}

/// <summary>A row that shows which of some named values is set, with buttons that lead to the others.</summary>
public sealed class CheatsEnumDisplay : CheatsValueDisplay
{
    public required Label _Value;
    public Spinner? _Spinner;
    public Button? _UpButton;
    public Button? _DownButton;
    public LayoutElement? _LayoutElement;

    /// <inheritdoc cref="CheatsNumberDisplay._HiddenWhenReadOnly"/>
    public SceneObject[] _HiddenWhenReadOnly = [];
}

/// <summary>A row whose text can be typed over.</summary>
public sealed class CheatsStringDisplay : CheatsValueDisplay
{
    public required TextInput _Input;
}

public sealed class CheatsReadOnlyDisplay : CheatsValueDisplay
{
    public required Label _Value;
}

/// <summary>Does something when it is pressed.</summary>
public sealed class CheatsMethodDisplay : CheatDisplayBase
{
    public required Button _Button;

    /// <summary>Tells that the method has values to fill in.</summary>
    public SceneObject? _ExpandIndicator;
}

/// <summary>A row that leads into a category within the open one.</summary>
public sealed class CheatsSubCategoryDisplay : CheatDisplayBase
{
    public required Button _Button;
}

/// <summary>One of several things to choose from.</summary>
public sealed class CheatsSelectItemDisplay : CheatDisplayBase
{
    public required Button _Button;
}

/// <summary>Holds rows that belong together.</summary>
public sealed class CheatsCategoryGroupDisplay : CheatDisplayBase
{
    public required SceneObject _Container;
    public SceneObject? _TitleBar;
}

/// <summary>A number that is typed. It tells whoever lets a finger change it how fast and how far.</summary>
public sealed class NumberSpinnerInputField : TextInput
{
    /// <summary>Change for each pixel of the way.</summary>
    public float _DragSensitivity = .01f;

    public double _MinValue = double.MinValue;
    public double _MaxValue = double.MaxValue;
}

/// <summary>Stands beside the number of a row and knows how large one step is.</summary>
public sealed class IncrementNumberButton : CheatBaseButton
{
    public double _IncrementAmount = 1;
    public CheatsNumberDisplay? _NumberDisplay;
}

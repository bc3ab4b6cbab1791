using Engine.Objects;
using Engine.Text;

namespace Tesk.CustomUI.AtomicUI;

/// <summary>Writes what the shown object is called.</summary>
public sealed class NameTextAtomicUI : AChildAtomicDisplay<INameTextSource>
{
    public Label? _NameText;

    protected override void DisplayTargetType(INameTextSource target)
    {
        if (_NameText.Exists())
            _NameText.Text = target.Name;
    }
}

/// <summary>Writes what the shown object says about itself.</summary>
public sealed class DescriptionTextAtomicUI : AChildAtomicDisplay<IDescriptionTextSource>
{
    public Label? _DescriptionText;

    protected override void DisplayTargetType(IDescriptionTextSource target)
    {
        if (_DescriptionText.Exists())
            _DescriptionText.Text = target.Description;
    }
}

/// <summary>Sets a toggle to whether the shown object has a name at all.</summary>
public sealed class NameTextAvailabilityAtomicUI : AAvailableToggleAtomicUI<INameTextSource>;

/// <summary>Sets a toggle to whether the shown object can explain itself at all.</summary>
public sealed class DescriptionTextAvailabilityAtomicUI : AAvailableToggleAtomicUI<IDescriptionTextSource>;

using Engine.Objects;
using Engine.Text;

namespace Tesk.CustomUI.AtomicUI;

public sealed class NameTextAtomicUI : AChildAtomicDisplay<INameTextSource>
{
    public Label? _NameText;

    protected override void DisplayTargetType(INameTextSource target)
    {
        if (_NameText.Exists())
            _NameText.Text = target.Name;
    }
}

public sealed class DescriptionTextAtomicUI : AChildAtomicDisplay<IDescriptionTextSource>
{
    public Label? _DescriptionText;

    protected override void DisplayTargetType(IDescriptionTextSource target)
    {
        if (_DescriptionText.Exists())
            _DescriptionText.Text = target.Description;
    }
}

public sealed class NameTextAvailabilityAtomicUI : AAvailableToggleAtomicUI<INameTextSource>;

public sealed class DescriptionTextAvailabilityAtomicUI : AAvailableToggleAtomicUI<IDescriptionTextSource>;

using Engine.Objects;
using Engine.Text;
using Tesk.StateControls.Toggles;
using Tesk.TweenAnimations;
using Tesk.Utils.VisualPresets;

namespace Entities.Level.Attributes;

/// <summary>Shows one attribute and what the next level makes of it.</summary>
public sealed class AttributeDisplay : Component
{
    public AttributeDefinition? _Definition;
    public Label? _ValueText;
    public VisualSwitcherBundle? _Visual;
    public AToggleableBehaviour? _LevelableToggle;
    public AToggleableBehaviour? _MaxLevelToggle;
    public Label? _NextValueText;
    public TweenAnimationController? _LevelUpAnimation;

    private bool _isLevelable;

    public void SetValue(AttributeDefinition attribute, IAttributeHolder holder, int level, IReadOnlyList<AttributeMultiplier>? multipliers = null)
    {
        _Definition = attribute;
        if (!holder.TryGetAttributeValue(attribute, out var value, level))
            return;

        float multiplier = multipliers.Of(attribute);
        _Visual?.ApplyPresets(attribute.Visual);
        Write(_ValueText, value, multiplier);

        bool hasNext = holder.TryGetAttributeValue(attribute, out var next, level + 1);
        _isLevelable = hasNext && !Equals(next, value);
        Show(_LevelableToggle, _isLevelable);
        Show(_MaxLevelToggle, !hasNext);
        if (_isLevelable)
            Write(_NextValueText, next!, multiplier);
    }

    public void SetVisible(bool visible) => Object.SetActive(visible);

    public void PlayLevelUpAnimation()
    {
        if (_isLevelable)
            _LevelUpAnimation?.Play();
    }

    private static void Show(AToggleableBehaviour? toggle, bool state)
    {
        if (toggle is not null)
            toggle.State = state;
    }

    private void Write(Label? label, object value, float multiplier)
    {
        if (label is not null)
            label.Text = AttributeText.Write(AttributeText.Multiply(value, multiplier), _Definition?.DefaultFormatter);
    }
}

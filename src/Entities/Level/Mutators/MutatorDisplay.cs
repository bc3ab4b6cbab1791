using Engine.Objects;
using Entities.Modifiers;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager;
using Tesk.StateControls.Toggles;
using Tesk.Utils.VisualPresets;
using Tesk.View;

namespace Entities.Level.Mutators;

/// <summary>The badge of a rule that holds for one category of towers. Other rules have none.</summary>
public sealed class MutatorDisplay : Component
{
    public VisualSwitcherBundle _VisualSwitcher = new();

    public void DisplayMutator(ALevelMutator? mutator)
    {
        if (mutator is not ModifierMutator modifying
            || modifying.GetModifiers().FirstOrDefault()?.Constraint is not TowerCategoryModifierConstraint { Categories: [var category, ..] })
        {
            return;
        }

        Object.SetActive(true);
        _VisualSwitcher.ApplyPresets([.. mutator.GetVisuals(), category.Visual]);
    }
}

/// <summary>The first two rules of the level, on its screen: what helps and what hinders.</summary>
public sealed class CurrentMutatorsController : AViewBehaviour
{
    public MutatorDisplay? _MutatorDisplayBonus;
    public MutatorDisplay? _MutatorDisplayResist;
    public AToggleableBehaviour? _AnyMutatorsActiveToggle;

    protected override void OnShow()
    {
        _AnyMutatorsActiveToggle?.State = false;
        if (AGame.Service<LevelMutatorManager>()?.ActiveMutators is not { } mutators)
            return;

        _MutatorDisplayBonus?.DisplayMutator(mutators.ElementAtOrDefault(0));
        _MutatorDisplayResist?.DisplayMutator(mutators.ElementAtOrDefault(1));
        _AnyMutatorsActiveToggle?.State = mutators.Count > 0;
    }
}

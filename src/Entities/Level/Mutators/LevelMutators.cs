using Engine.Localization;
using Entities.ModBehaviours;
using Tesk.Core.GlobalManager;
using Tesk.Modifiers;
using Tesk.Modifiers.Templates;
using Tesk.Saving.DefinitionTranslation;
using Tesk.Utils.VisualPresets;

namespace Entities.Level.Mutators;

/// <summary>A rule that holds for one level only.</summary>
public abstract class ALevelMutator : SavedDefinition
{
    public VisualPresetBundle? _VisualBundle;

    public virtual void Initialize()
    {
    }

    public virtual void Terminate()
    {
    }

    public virtual void PopulateParams(LocalizedString text)
    {
    }

    /// <summary>The look, its texts filled in.</summary>
    public IEnumerable<VisualPresetBundle?> GetVisuals()
    {
        _VisualBundle.PopulateLocalizedStrings(text => PopulateParams(text!));
        yield return _VisualBundle;
    }
}

/// <summary>Changes stats.</summary>
public sealed class ModifierMutator : ALevelMutator
{
    public List<ISimpleModifierTemplate> _Modifiers = [];

    public List<IModifier> GetModifiers() => _Modifiers.ConvertAll(template => template.GetModifier(UniqueID));

    public override void PopulateParams(LocalizedString text)
    {
        foreach (var template in _Modifiers)
            template.PopulateParams(text);
    }
}

/// <summary>Brings a behaviour with it.</summary>
public sealed class LevelModBehaviourMutator : ALevelMutator, IModBehaviourDefinition
{
    public IModBehaviourTemplate _Template = null!;

    public override void Initialize() => AGame.Service<ModBehaviourManager>()?.Add(_Template.GenerateInstance(this), this);

    public override void Terminate() => AGame.Service<ModBehaviourManager>()?.Remove(this, this);
}

/// <summary>Is only to be seen.</summary>
public sealed class VisualOnlyMutator : ALevelMutator;

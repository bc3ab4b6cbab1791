using System.Numerics;
using Engine.Objects;
using Entities.Level.Attributes;
using Entities.Level.HitModifiers;
using Entities.ModBehaviours;
using Tesk.Modifiers.Templates;
using Tesk.Utils.VisualPresets;

namespace Entities.Level.Towers.Definitions;

/// <summary>Whether a tower fights or helps. A battle begins only with one that fights.</summary>
public enum TowerType
{
    Offensive = 0,
    Defensive = 1,
}

/// <summary>What a tower is at one tier.</summary>
public sealed class TowerTierData
{
    public Template<TowerController>? _Template;

    /// <summary>How the camera is shifted for the picture on its card.</summary>
    public Vector3 _PrerenderOffsets;

    public VisualPresetDefinedBundle? _Visual;
    public List<AttributeMultiplier> _AttributeMultipliers = [];

    public Template<TowerController>? Template => _Template;

    public Vector3 PrerenderOffsets
    {
        get => _PrerenderOffsets;
        set => _PrerenderOffsets = value;
    }

    public VisualPresetDefinedBundle? Visual => _Visual;

    public IReadOnlyList<AttributeMultiplier> AttributeMultipliers => _AttributeMultipliers;
}

/// <summary>What changes from an upgrade level on.</summary>
public sealed class TowerLevelOverrides
{
    public int _Level = 1;

    /// <summary>Whether the tower's page lists it.</summary>
    public bool _ShowInDisplay = true;

    public VisualPresetBundle? _Visual;
    public List<IAttributeField> _AttributeOverrides = [];
    public List<AHitModifier> _HitModifierOverrides = [];
    public List<ISimpleModifierTemplate> _ModifierOverrides = [];
    public List<IModBehaviourTemplate> _BehaviourOverrides = [];

    public int Level => _Level;

    public bool ShowInDisplay => _ShowInDisplay;

    public VisualPresetBundle? Visual => _Visual;

    public IReadOnlyList<IAttributeField> AttributeOverrides => _AttributeOverrides;

    public IReadOnlyList<AHitModifier> HitModifierOverrides => _HitModifierOverrides;

    public IReadOnlyList<ISimpleModifierTemplate> ModifierOverrides => _ModifierOverrides;

    public IReadOnlyList<IModBehaviourTemplate> BehaviourOverrides => _BehaviourOverrides;
}

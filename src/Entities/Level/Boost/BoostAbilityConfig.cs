using Engine.Assets;
using Tesk.Modifiers;
using Tesk.Unlockables.Requirements;

namespace Entities.Level.Boost;

/// <summary>How long the player can boost the towers, and what it does.</summary>
public sealed class BoostAbilityConfig : DataAsset
{
    /// <summary>In seconds.</summary>
    public float _TotalDuration;

    /// <summary>Seconds won back in a second.</summary>
    public float _RefillRate = .25f;

    /// <summary>Towers become ready at once, but not more often than this.</summary>
    public float _TowerCooldownResetCooldown;
    public IRequirement? _UnlockRequirement;
    public List<IModifier> _ModifiableVariables = [];

    public float TotalDuration => _TotalDuration;

    public float RefillRate => _RefillRate;

    public float TowerCooldownResetCooldown => _TowerCooldownResetCooldown;

    public IRequirement? UnlockRequirement => _UnlockRequirement;

    public IReadOnlyList<IModifier> ModifiableVariables => _ModifiableVariables;

    public float FullRefillDuration
    {
        get => _TotalDuration / _RefillRate;
        set => _RefillRate = _TotalDuration / value;
    }

    public override void Check(DataReport report)
    {
        base.Check(report);
        report.Require(_TotalDuration > 0, nameof(_TotalDuration), "must be above 0");
        report.Require(_RefillRate > 0, nameof(_RefillRate), "must be above 0");
    }
}

/// <param name="ResetCooldown">Whether all towers may act at once.</param>
public readonly record struct BoostAbilityActivatedContext(bool ResetCooldown);

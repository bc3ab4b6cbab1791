using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Objects;
using Entities.Level.Attachments;
using Entities.Level.Towers.Definitions;
using Newtonsoft.Json;
using Tesk.DataStructures;
using Tesk.Saving;
using Tesk.Utils.VisualPresets;

namespace Entities.Level.Towers;

/// <summary>One tower of a run: its kind, its tier and where it is. It is saved with the run.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class TowerInstance : APersistentSaveNode
{
    [JsonProperty("def")]
    private ATowerDefinition _definition = null!;

    [JsonProperty("tier")]
    private int _tier;

    [JsonProperty("slot")]
    private Vector2Int _slotCoords;

    [JsonProperty("isCardStoredUntilNextRound")]
    private bool _isCardStoredUntilNextRound;

    [JsonProperty("hasFought")]
    private bool _hasFought;

    public TowerInstance()
    {
    }

    public TowerInstance(ATowerDefinition definition, int tier = 1, Vector2Int slotCoords = default)
    {
        (_definition, _tier, _slotCoords) = (definition, tier, slotCoords);
    }

    public ATowerDefinition Definition => _definition;

    public int Tier
    {
        get => _tier;
        set => Set(ref _tier, value);
    }

    public bool IsMaxTier => _tier >= ATowerDefinition.MAX_TIER;

    /// <summary>Of the slot that it was put into last.</summary>
    public Vector2Int SlotCoords
    {
        get => _slotCoords;
        set => Set(ref _slotCoords, value);
    }

    /// <summary>It has stood on the board in a battle. When it makes room for another one, it stays in the hand until the player places it again.</summary>
    public bool HasFought
    {
        get => _hasFought;
        set => Set(ref _hasFought, value);
    }

    /// <summary>Whether its card stays for the next wave.</summary>
    public bool IsCardStoredUntilNextRound
    {
        get => _isCardStoredUntilNextRound || _hasFought;
        set => Set(ref _isCardStoredUntilNextRound, value);
    }

    public void IncrementTier()
    {
        if (!IsMaxTier)
            Tier++;
    }

    public bool CanMergeWith(TowerInstance other) => other._definition == _definition && other._tier == _tier && !IsMaxTier;

    /// <summary>All towers that look the same share it.</summary>
    public string GetVisualID() => $"{_definition.UniqueID}_{_tier}";

    public Template<TowerController>? GetTemplate() => _definition.GetTemplate(_tier);

    public bool TryGetAttachmentConfig([NotNullWhen(true)] out IAttachmentConfig? config) => _definition.TryGetAttachmentConfig(_tier, out config);

    public bool TryGetTierData([NotNullWhen(true)] out TowerTierData? data) => _definition.TryGetTierData(_tier, out data);

    public IEnumerable<VisualPresetBundle?> GetVisuals() => _definition.GetVisuals(_tier);

    /// <summary>Null, and an error, when the tier has no template.</summary>
    public TowerController? InstantiateController(SceneObject root)
    {
        if (GetTemplate() is not { } template)
        {
            Debug.LogError($"Tower template is missing from definition {_definition.name} (tier {_tier}).");
            return null;
        }

        var controller = template.Create(root);
        controller.Transform.LocalPosition = Vector3.Zero;
        controller.Initialize(this, GameplayGlobalData.EnemyLayerMask);
        return controller;
    }
}

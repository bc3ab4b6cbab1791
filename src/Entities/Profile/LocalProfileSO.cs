using Newtonsoft.Json;
using Tesk.Saving;

namespace Entities.Profile;

/// <summary>How far the player has come.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class LocalProfileSO : APersistentSaveRoot
{
    [JsonProperty("profileLevel")]
    private int _profileLevel = 1;

    [JsonProperty("maxClaimedLvlUpReward")]
    private int _maxClaimedLvlUpReward = 1;

    public int ProfileLevel
    {
        get => Math.Max(1, _profileLevel);
        set => Set(ref _profileLevel, value);
    }

    public int MaxClaimedLvlUpReward
    {
        get => Math.Max(1, _maxClaimedLvlUpReward);
        set => Set(ref _maxClaimedLvlUpReward, value);
    }

    public override void WriteDefaults()
    {
        base.WriteDefaults();
        (_profileLevel, _maxClaimedLvlUpReward) = (1, 1);
    }

    /// <summary>Written with the frame, as the experience is that was paid for a level.</summary>
    private void Set(ref int field, int value)
    {
        if (field == value)
            return;

        field = value;
        SetDirty(DirtyFlag.OnEndOfFrame);
    }
}

public sealed class LocalProfileVariable : APersistentTreeVariable<LocalProfileSO>;

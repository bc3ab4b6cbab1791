using System.Numerics;
using Engine.Assets;
using Entities.Level.Units.Enemies;
using Newtonsoft.Json;
using Tesk.Localization;
using Tesk.View.Windows;

namespace Entities.Level.Flow;

/// <summary>What the player is warned of before a wave. A normal one comes without a word.</summary>
public enum WaveDifficultyType
{
    Normal = 0,
    Elite = 1,
    Boss = 2,
    Hard = 3,
}

/// <summary>One wave: the groups come side by side.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class WavePreset
{
    /// <summary>The shortest time in seconds for which enemies may come.</summary>
    [JsonProperty("duration")]
    public float _Duration;

    [JsonProperty("enemies")]
    public List<EnemyDispersion> _Enemies = [];

    public WaveDifficultyType _WaveType;

    /// <summary>What is special about it, for players to prepare; without it the type alone is told.</summary>
    public LocalizedTextField? _Warning;

    /// <summary>Whether the player chooses a skill before it.</summary>
    public bool _ShowSkillChoice;

    /// <summary>Where the player chooses; null for the usual window.</summary>
    public WindowDefinition? _SkillWindow;

    public float Duration => _Duration;

    public IReadOnlyList<EnemyDispersion> Enemies => _Enemies;

    public WaveDifficultyType WaveType => _WaveType;

    public LocalizedTextField? Warning => _Warning;

    public bool ShowSkillChoice => _ShowSkillChoice;

    public WindowDefinition? SkillWindow => _SkillWindow;

    public int EnemyCount => _Enemies.Sum(group => group.Count);
}

/// <summary>Enemies of one kind, spread evenly over a part of the wave.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class EnemyDispersion : IAuthored
{
    [JsonProperty("enemyType")]
    public EnemyID? _EnemyType;

    /// <summary>From the second of the first one to the end of the group's time.</summary>
    [JsonProperty("range")]
    public Vector2 _Range;

    [JsonProperty("count")]
    public int _Count;

    public EnemyID? EnemyType => _EnemyType;

    public Vector2 Range => _Range;

    public int Count => _Count;

    void IAuthored.Check(DataReport report, string field)
    {
        report.Require(_EnemyType is not null && _Count > 0, field, "brings nobody");
        report.Require(_Range.X >= 0 && _Range.X <= _Range.Y, $"{field}.{nameof(_Range)}", "ends before it begins");
    }
}

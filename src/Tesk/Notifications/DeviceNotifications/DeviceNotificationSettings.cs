using System.Diagnostics.CodeAnalysis;
using Tesk.Core.Data;
using Tesk.View.Windows;

namespace Tesk.Notifications.DeviceNotifications;

/// <summary>How strongly the device draws attention to a kind of reminder.</summary>
public enum NotificationImportance
{
    None = 0,
    Low = 2,
    Default = 3,
    High = 4,
}

/// <summary>A kind of reminder that the player can switch off for itself.</summary>
public sealed class DeviceNotificationChannelPreset
{
    /// <summary>Reminders name it as their profile.</summary>
    public string _ID = "";

    public NotificationImportance _Importance = NotificationImportance.Default;

    public string ID => _ID;

    public NotificationImportance Importance => _Importance;
}

/// <summary>How reminders reach the device.</summary>
public sealed class DeviceNotificationSettings : EnhancedDataAsset
{
    private const string DEFAULT_ID = "default";

    public List<DeviceNotificationChannelPreset> _Presets = [];
    public bool _RequestAndroidPermissionOnStart = true;

    /// <summary>Says why the game asks; null asks without it.</summary>
    public WindowDefinition? _PermissionRationaleWindowDefinition;

    public IReadOnlyList<DeviceNotificationChannelPreset> Presets => _Presets;

    public bool RequestAndroidPermissionOnStart => _RequestAndroidPermissionOnStart;

    public WindowDefinition? PermissionRationaleWindowDefinition => _PermissionRationaleWindowDefinition;

    public static bool IsDefault(string? id) => string.IsNullOrEmpty(id) || id == DEFAULT_ID;

    /// <summary>In any case of letters. An empty id means the usual channel.</summary>
    public bool TryGetPresetByChannelId(string? channelId, [NotNullWhen(true)] out DeviceNotificationChannelPreset? preset)
    {
        string wanted = Normalize(channelId);
        preset = _Presets.Find(candidate => Normalize(candidate.ID) == wanted);
        return preset is not null;
    }

    private static string Normalize(string? id)
    {
        string lower = id?.ToLowerInvariant() ?? "";
        return IsDefault(lower) ? DEFAULT_ID : lower;
    }
}

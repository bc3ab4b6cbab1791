using Engine.Device;
using Tesk.Data;

namespace Tesk.RemoteConfig;

/// <summary>Where values from outside come from.</summary>
public sealed class RemoteConfigSettings : AGlobalDataObject<RemoteConfigSettings>
{
    /// <summary>A device can have a source of its own, to try one out.</summary>
    public const string SOURCE_KEY = "RemoteConfig.Source";

    /// <summary>A file or a web address; empty asks nobody.</summary>
    public string _Source = "";

    public string Source => Preferences.GetText(SOURCE_KEY, _Source);
}

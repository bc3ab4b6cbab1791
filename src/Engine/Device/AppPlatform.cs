namespace Engine.Device;

/// <summary>The kind of system the game runs on. Some links and buttons are there on certain ones only.</summary>
public enum AppPlatform
{
    Android,
    Ios,
    Windows,
    MacOs,
    Linux,
    Web,
}

namespace Entities.CloudSave;

/// <summary>Decides whether the game looks for a save in the cloud while it loads.</summary>
public static class CloudSaveUtils
{
    public static bool EnableSync => true;
}

namespace Entities.CloudSave;

public static class CloudSaveUtils
{
    public static bool EnableSync => true;
}

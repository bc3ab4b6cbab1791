namespace Tesk.Serialization;

/// <summary>Has one definition written in full instead of as its id. Use it under the serializer's lock.</summary>
public static class DefinitionsConverterUtility
{
    public static bool IsDisabled { get; set; }

    public static void DisableOnce() => IsDisabled = true;

    /// <summary>Whether a definition converter may act now; a no counts for one question.</summary>
    public static bool TakePermission()
    {
        bool isAllowed = !IsDisabled;
        IsDisabled = false;
        return isAllowed;
    }
}

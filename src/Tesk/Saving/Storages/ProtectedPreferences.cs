using System.Diagnostics.CodeAnalysis;
using Engine.Device;

namespace Tesk.Saving;

/// <summary>Tokens and the like among the preferences: nobody reads them in passing, and they are of no use on another device.</summary>
public static class ProtectedPreferences
{
    private static Crypt Crypt => new(DataStorageUtils.GetSaveKeyWithDeviceID(SavingSettings.KeyOf("Tokens")), SavingSettings.Salt);

    public static void SetText(string key, string value)
    {
        Preferences.SetText(key, Crypt.Encrypt(value));
        Preferences.Save();
    }

    /// <summary>False when there is none, or one that cannot be read here.</summary>
    public static bool TryGetText(string key, [NotNullWhen(true)] out string? value)
    {
        value = null;
        return Preferences.Has(key) && Crypt.Decrypt(Preferences.GetText(key), out value);
    }
}

using System.Diagnostics.CodeAnalysis;
using System.Text;
using Engine.Device;

namespace Tesk.Saving;

/// <summary>Keeps a small save among the preferences.</summary>
public sealed class PreferencesPersistenceProvider(string name) : IPersistenceProvider
{
    private readonly string _key = $"{App.ProductName}_{name}";

    public bool Load([NotNullWhen(true)] out string? data)
    {
        data = Preferences.Has(_key) ? Preferences.GetText(_key) : null;
        return data is not null;
    }

    public void SaveData(Action<Stream> write)
    {
        using var stream = new MemoryStream();
        write(stream);
        Preferences.SetText(_key, Encoding.UTF8.GetString(stream.ToArray()));
        Preferences.Save();
    }

    public bool RestorePrevious() => false;

    public void BackupData()
    {
        if (!Load(out string? data))
            return;

        int number = 1;
        while (Preferences.Has($"{_key}.bkp{number}"))
            number++;

        Preferences.SetText($"{_key}.bkp{number}", data);
    }

    public void SetAside()
    {
        BackupData();
        DeleteData();
    }

    public void DeleteData()
    {
        Preferences.Delete(_key);
        Preferences.Save();
    }

    public void Dispose()
    {
    }
}

using System.Diagnostics.CodeAnalysis;
using System.Text;
using Tesk.Saving;

namespace Tesk.Tests.Saving;

/// <summary>A save in memory on a disk that can be full.</summary>
public sealed class FailingProvider : IPersistenceProvider
{
    public bool IsFull { get; set; }

    public string? Text { get; set; }

    public List<string> Aside { get; } = [];

    public int Writes { get; private set; }

    public bool Load([NotNullWhen(true)] out string? data)
    {
        data = Text;
        return data is not null;
    }

    public void SaveData(Action<Stream> write)
    {
        Refuse();
        using var stream = new MemoryStream();
        write(stream);
        Text = Encoding.UTF8.GetString(stream.ToArray());
        Writes++;
    }

    public bool RestorePrevious() => false;

    public void BackupData()
    {
        Refuse();
        if (Text is not null)
            Aside.Add(Text);
    }

    public void SetAside()
    {
        BackupData();
        Text = null;
    }

    public void DeleteData() => Text = null;

    public void Dispose()
    {
    }

    private void Refuse()
    {
        if (IsFull)
            throw new IOException("No space left on device");
    }
}

using Engine.Device;

namespace Players.Devices;

/// <summary>How a folder gets from one computer to the others.</summary>
/// <param name="MaxDelay">Each file takes its own time, so they arrive in any order. Zero if all computers use the same folder.</param>
/// <param name="KeepsConflicts">
/// Whether the file that arrives second is kept under another name if two computers have changed it. Otherwise, it replaces the first one.
/// </param>
public sealed record DriveKind(string Description, TimeSpan MaxDelay, bool KeepsConflicts);

/// <summary>Copies the account's folder between the computers of a player, like the client of a cloud drive.</summary>
public sealed class CloudDrive(DriveKind kind, Random random)
{
    private readonly Dictionary<string, DriveFile> _files = [];
    private readonly List<DriveClient> _clients = [];

    public DriveClient Add(string computer, string folder)
    {
        var client = new DriveClient(computer, folder);
        _clients.Add(client);
        return client;
    }

    /// <summary>Copies what is due by then.</summary>
    /// <param name="isComplete">Whether everything arrives now.</param>
    public void Sync(DateTime now, bool isComplete = false)
    {
        // What one computer sends can reach all others without a delay.
        for (int round = 0; round < _clients.Count; round++)
        {
            foreach (var client in _clients.Where(static client => client.IsMounted))
            {
                foreach (string name in _files.Keys.Union(client.GetFiles()).Order(StringComparer.Ordinal).ToArray())
                    Sync(client, name, isComplete ? DateTime.MaxValue : now, now);
            }
        }
    }

    private void Sync(DriveClient client, string name, DateTime deadline, DateTime now)
    {
        var shared = _files.GetValueOrDefault(name) ?? new DriveFile(0, null);
        var known = client.Known.GetValueOrDefault(name) ?? new DriveFile(0, null);
        byte[]? local = client.Read(name);
        if (IsEqual(local, shared.Content))
        {
            client.Known[name] = shared;
            client.Due.Remove(name);
            return;
        }

        if (!client.Due.ContainsKey(name))
            client.Due[name] = now + random.NextDouble() * kind.MaxDelay;

        if (client.Due[name] > deadline)
            return;

        client.Due.Remove(name);
        if (IsEqual(local, known.Content))
        {
            client.Write(name, shared.Content);
        }
        else if (shared.Version == known.Version || !kind.KeepsConflicts)
        {
            shared = _files[name] = new DriveFile(shared.Version + 1, local);
        }
        else
        {
            client.Write($"{Path.GetFileNameWithoutExtension(name)} ({client.Computer}'s conflicted copy){Path.GetExtension(name)}", local);
            client.Write(name, shared.Content);
        }

        client.Known[name] = shared;
    }

    private static bool IsEqual(byte[]? one, byte[]? other) => one is null || other is null ? one == other : one.AsSpan().SequenceEqual(other);
}

/// <param name="Content">Null if the file was deleted.</param>
public sealed record DriveFile(int Version, byte[]? Content);

/// <summary>The drive's folder on one computer.</summary>
public sealed class DriveClient(string computer, string folder)
{
    private const string LOCK_EXTENSION = ".lock";

    private string AwayFolder => folder + "-away";

    public string Computer => computer;

    /// <summary>The files as they were last synced.</summary>
    public Dictionary<string, DriveFile> Known { get; } = [];

    /// <summary>When changed files will be synced.</summary>
    public Dictionary<string, DateTime> Due { get; } = [];

    /// <summary>Whether the game can open the folder. Without it, nothing is synced either.</summary>
    public bool IsMounted
    {
        get => Directory.Exists(folder);
        set
        {
            if (value != IsMounted)
                Directory.Move(value ? AwayFolder : folder, value ? folder : AwayFolder);
        }
    }

    public IEnumerable<string> GetFiles() => Directory.GetFiles(folder).Select(static path => Path.GetFileName(path))
        .Where(static name => Path.GetExtension(name) is not (LOCK_EXTENSION or AtomicFile.NEXT_EXTENSION));

    public byte[]? Read(string name) => File.Exists(Path.Combine(folder, name)) ? File.ReadAllBytes(Path.Combine(folder, name)) : null;

    public void Write(string name, byte[]? content)
    {
        if (content is null)
            File.Delete(Path.Combine(folder, name));
        else
            File.WriteAllBytes(Path.Combine(folder, name), content);
    }
}

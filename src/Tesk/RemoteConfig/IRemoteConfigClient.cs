namespace Tesk.RemoteConfig;

/// <summary>A service that keeps values by key on a server and brings them to the game.</summary>
public interface IRemoteConfigClient
{
    /// <summary>Those of the active configuration.</summary>
    IEnumerable<string> Keys { get; }

    /// <summary>Downloads a configuration without using it yet.</summary>
    /// <param name="isForced">Whether nobody on the way may answer with an older one.</param>
    Task Fetch(bool isForced);

    /// <summary>Makes the last configuration that came the active one.</summary>
    /// <returns>False when it is that already.</returns>
    Task<bool> Activate();

    /// <returns>The value as JSON text.</returns>
    string GetText(string key);
}

using System.Text;
using Engine.Device;
using Engine.Frames;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tesk.Utils.Json;

namespace Tesk.RemoteConfig;

/// <summary>
/// Reads the configuration from a file or a web address: { "product": "Zorvane", "values": { "key": ... } }. What comes over
/// the network is kept for the next start, so that no start waits for a server. Without a source nobody is asked.
/// </summary>
/// <param name="source">A path, or an address that begins with http.</param>
public sealed class LocalRemoteConfigClient(string source = "") : IRemoteConfigClient
{
    private const string FILE_NAME = "remote-config.json";
    private const string LOG_HEADER = "[RemoteConfig] ";
    private const int MAX_BYTES = 1 << 20;

    private JObject _values = [];
    private string? _kept;

    public IEnumerable<string> Keys => _values.Properties().Select(static property => property.Name);

    private static string KeptPath => Path.Combine(App.SaveFolder, FILE_NAME);

    private bool IsWebAddress =>
        source.StartsWith("http://", StringComparison.OrdinalIgnoreCase) || source.StartsWith("https://", StringComparison.OrdinalIgnoreCase);

    public Task Fetch(bool isForced)
    {
        if (!IsWebAddress)
            return Task.CompletedTask;

        // Taken first: an answer counts from the next start on, however quick it is.
        _kept = ReadText(KeptPath);
        Download(isForced).Forget(nameof(LocalRemoteConfigClient));
        return Task.CompletedTask;
    }

    public Task<bool> Activate()
    {
        string? text = IsWebAddress ? _kept : ReadText(source);
        if (text is not null && TryRead(text, out var values))
            _values = values;

        return Task.FromResult(true);
    }

    public string GetText(string key) => _values[key]?.ToString(Formatting.None) ?? "";

    private static string? ReadText(string path)
    {
        try
        {
            return path.Length > 0 && File.Exists(path) && new FileInfo(path).Length <= MAX_BYTES ? File.ReadAllText(path) : null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Debug.LogError($"{LOG_HEADER}The configuration can't be read: {failure.GetType().Name}");
            return null;
        }
    }

    private static bool TryRead(string text, out JObject values)
    {
        values = [];
        try
        {
            if (JsonUtils.Parse(text) is JObject answer && (string?)answer["product"] == App.ProductName && answer["values"] is JObject found)
            {
                values = found;
                return true;
            }

            Debug.LogError(LOG_HEADER + "The answer is no configuration of this game; the last one stays.");
        }
        catch (Exception failure) when (failure is JsonException or ArgumentException)
        {
            Debug.LogError($"{LOG_HEADER}The answer can't be read; the last one stays: {failure.Message}");
        }

        return false;
    }

    private async Task Download(bool isForced)
    {
        var answer = await Web.Send(
            HttpMethod.Get, source, prepare: request => request.Headers.CacheControl = new() { NoCache = isForced }, maxBytes: MAX_BYTES);
        if (!answer.IsSuccess)
            Debug.LogError($"{LOG_HEADER}No answer; the last one stays: {answer.Error}");
        else if (TryRead(answer.Text, out _))
            WholeFile.Write(KeptPath, Encoding.UTF8.GetBytes(answer.Text));
    }
}

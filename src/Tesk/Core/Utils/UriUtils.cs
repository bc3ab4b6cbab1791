namespace Tesk.Core.Utils;

/// <summary>Texts with names as the query of an address: "name=value&amp;name=value".</summary>
public static class UriUtils
{
    /// <param name="parameters">Names hold neither "&amp;" nor "="; values may hold anything.</param>
    public static string Encode(IEnumerable<KeyValuePair<string, string>> parameters, string? baseUrl = null)
    {
        string query = string.Join('&', parameters.Select(pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value)}"));
        return string.IsNullOrEmpty(baseUrl) ? query : $"{baseUrl}?{query}";
    }

    /// <summary>Reads what follows the first "?", or everything. The second value of a name is kept as name2.</summary>
    public static Dictionary<string, string> DecodeParameters(string? text)
    {
        var parameters = new Dictionary<string, string>();
        string query = text ?? "";
        foreach (string pair in query[(query.IndexOf('?') + 1)..].Split('&'))
        {
            int end = pair.IndexOf('=');
            if (end <= 0)
                continue;

            string name = pair[..end];
            string free = name;
            for (int i = 2; !parameters.TryAdd(free, Uri.UnescapeDataString(pair[(end + 1)..])); i++)
                free = name + i;
        }

        return parameters;
    }
}

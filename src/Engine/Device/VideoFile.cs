using System.Security.Cryptography;
using System.Text;
using Engine.Logging;
using Engine.Objects;

namespace Engine.Device;

/// <summary>Finds the files of videos. Those from the web are downloaded once, if the game has a cache.</summary>
public static class VideoFile
{
    private const int MAX_BYTES = 32 << 20;
    private const int DOWNLOAD_TIMEOUT_SECONDS = 120;
    private const int MAX_CACHED = 5;
    private const int MP4_HEADER_SIZE = 8;

    private static ReadOnlySpan<byte> WebMSignature => [0x1A, 0x45, 0xDF, 0xA3];

    /// <summary>Whether the URL is a web address, or an MP4 or WebM file in the content folder.</summary>
    public static bool IsValid(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var address))
            return address.Scheme == Uri.UriSchemeHttp || address.Scheme == Uri.UriSchemeHttps;

        if (!File.Exists(Content.GetPath(url)))
            return false;

        Span<byte> start = stackalloc byte[MP4_HEADER_SIZE];
        using var file = File.OpenRead(Content.GetPath(url));
        file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false);
        return IsVideo(start);
    }

    /// <returns>Null if the video can't be downloaded.</returns>
    internal static async Task<string?> Find(string url, CancellationToken token)
    {
        if (!Uri.TryCreate(url, UriKind.Absolute, out _))
            return Content.GetPath(url);

        if (App.CacheFolder is not { } cache)
        {
            Log.Warning($"[{nameof(VideoFile)}] '{url}' is only downloaded if the game calls App.EnableCache.");
            return null;
        }

        string file = Path.Combine(cache, "videos", Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(url))));
        if (File.Exists(file))
            return file;

        var response = await Web.Send(HttpMethod.Get, url, timeoutSeconds: DOWNLOAD_TIMEOUT_SECONDS, maxBytes: MAX_BYTES, token: token);
        string error = response.IsSuccess ? await GameLoop.Current.Background.Run(() => TrySave(file, response.Body)) : response.Error;
        if (error.Length == 0)
            return file;

        Log.Warning($"[{nameof(VideoFile)}] '{url}' can't be downloaded: {error}");
        return null;
    }

    private static bool IsVideo(ReadOnlySpan<byte> content) =>
        content.StartsWith(WebMSignature) || (content.Length >= MP4_HEADER_SIZE && content[..MP4_HEADER_SIZE].EndsWith("ftyp"u8));

    /// <returns>The error, or an empty text.</returns>
    private static string TrySave(string file, byte[] content)
    {
        // Public networks answer every request with their own page until the player has signed in.
        if (!IsVideo(content))
            return "It isn't an MP4 or WebM file.";

        try
        {
            AtomicFile.Write(file, content);
            foreach (var old in new FileInfo(file).Directory!.GetFiles().OrderByDescending(static old => old.LastWriteTimeUtc).Skip(MAX_CACHED))
                old.Delete();

            return "";
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return exception.Message;
        }
    }
}

using System.Diagnostics;
using System.Text.Json;

namespace Lab;

/// <summary>Other commands of this program, side by side. A process can hold one game only.</summary>
internal static class OwnProcess
{
    /// <summary>Others use the machine, too.</summary>
    private const int AT_ONCE = 3;

    private static readonly SemaphoreSlim Places = new(AT_ONCE);

    /// <returns>What the command has written: a line of JSON for each.</returns>
    public static async Task<T[]> Run<T>(params string[] arguments)
    {
        await Places.WaitAsync();
        try
        {
            var start = new ProcessStartInfo("dotnet", [typeof(OwnProcess).Assembly.Location, .. arguments]) { RedirectStandardOutput = true };
            using var process = Process.Start(start)!;
            string output = await process.StandardOutput.ReadToEndAsync();
            await process.WaitForExitAsync();
            return process.ExitCode == 0
                ? [.. output.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(static line => JsonSerializer.Deserialize<T>(line)!)]
                : throw new InvalidOperationException($"'{string.Join(' ', arguments)}' failed.");
        }
        finally
        {
            Places.Release();
        }
    }
}

using System.Diagnostics;
using Testing;

namespace Engine.Desktop.Tests;

public sealed class LauncherTests
{
    private const int FILES = 200;

    /// <summary>
    /// After a double click, the program has a console of its own and closes it. Its files may then get the handles of the console.
    /// </summary>
    [WindowsFact]
    public void Log_lines_do_not_end_up_in_files_after_a_double_click()
    {
        string folder = Directory.CreateTempSubdirectory("zorvane-test-").FullName;
        try
        {
            var start = TestProgram.Prepare(typeof(LauncherTests).Assembly, folder);
            (start.UseShellExecute, start.RedirectStandardOutput) = (true, false);
            using var process = Process.Start(start)!;
            process.WaitForExit();

            long[] lengths = [.. Directory.GetFiles(folder).Select(static file => new FileInfo(file).Length)];
            Assert.Equal(new long[FILES], lengths);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>Runs in the process that the test starts.</summary>
    internal static void LogWithOpenFiles(string folder) => Launcher.Run(() =>
    {
        FileStream[] files = [.. Enumerable.Range(0, FILES).Select(number => File.Create(Path.Combine(folder, $"{number}.dat")))];
        Console.WriteLine("A wave has started.");
        Console.Error.WriteLine("There is no sound.");
        Array.ForEach(files, static file => file.Dispose());
        return 0;
    });

    private sealed class WindowsFactAttribute : FactAttribute
    {
        public WindowsFactAttribute() => Skip = OperatingSystem.IsWindows() ? null : "Only Windows opens a console.";
    }
}

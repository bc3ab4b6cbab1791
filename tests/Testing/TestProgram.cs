using System.Diagnostics;
using System.Reflection;

namespace Testing;

/// <summary>Starts the program of a test project in a process of its own.</summary>
public static class TestProgram
{
    public static ProcessStartInfo Prepare(Assembly program, params string[] arguments)
    {
        // "./check windows" has no .NET runtime but that of the program that runs the tests, so that one runs others as well.
        string? host = Environment.ProcessPath;
        string runtime = Path.GetFileNameWithoutExtension(host) == "Runner" ? host! : "dotnet";
        return new ProcessStartInfo(runtime, [program.Location, .. arguments]) { RedirectStandardOutput = true };
    }
}

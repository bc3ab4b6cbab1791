using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using Newtonsoft.Json;
using Testing;

namespace Players.Devices;

/// <summary>Controls a <see cref="Computer"/> in another process.</summary>
public sealed class ComputerProcess : IDisposable
{
    /// <summary>The argument with which <see cref="Computer.Run"/> is started.</summary>
    public const string COMMAND = "computer";

    private readonly Process _process;

    /// <param name="program">The program to start, which passes the arguments after <see cref="COMMAND"/> on.</param>
    public ComputerProcess(Assembly program, string name, string home, TimeSpan clockError)
    {
        (Name, Home) = (name, home);
        Directory.CreateDirectory(DriveFolder);
        var start = TestProgram.Prepare(program, COMMAND, home, clockError.TotalSeconds.ToString(CultureInfo.InvariantCulture));
        start.RedirectStandardInput = true;

        // Most of these games end before it would pay off to compile their code again.
        start.Environment["DOTNET_TieredPGO"] = "0";
        start.Environment["DOTNET_TC_CallCountThreshold"] = "200";
        _process = Process.Start(start)!;
    }

    public string Name { get; }

    /// <summary>The folder with the saves.</summary>
    public string Home { get; }

    public string DriveFolder => Path.Combine(Home, Computer.DRIVE);

    /// <summary>Throws if the process has ended.</summary>
    public GameReport Do(string action, string detail, DateTime time, string mark)
    {
        _process.StandardInput.WriteLine(JsonConvert.SerializeObject(new ComputerCommand(action, detail, time.Ticks, mark)));
        string line = _process.StandardOutput.ReadLine() ?? throw new InvalidOperationException($"The game of {Name} has crashed.");
        return JsonConvert.DeserializeObject<GameReport>(line)!;
    }

    public void Dispose()
    {
        _process.StandardInput.Close();
        if (!_process.WaitForExit(TimeSpan.FromSeconds(10)))
            _process.Kill(entireProcessTree: true);

        _process.Dispose();
    }
}

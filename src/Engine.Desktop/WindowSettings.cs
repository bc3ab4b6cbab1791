using System.Globalization;

namespace Engine.Desktop;

/// <summary>How the window opens. The defaults are those of a player.</summary>
public sealed record WindowSettings(string Title)
{
    /// <summary>In points; smaller where the screen has less room.</summary>
    public int Width { get; init; } = 540;

    public int Height { get; init; } = 960;

    /// <summary>Ends after so many frames; null runs until the window is closed.</summary>
    public int? Frames { get; init; }

    /// <summary>Frames of the same length at the best quality, so that pictures are the same each time.</summary>
    public bool HasEvenFrames { get; init; }

    /// <summary>Where the last frame is saved as a PNG file.</summary>
    public string? Screenshot { get; init; }

    /// <summary>Name of a step of quality that is kept; null finds one that runs smoothly.</summary>
    public string? Quality { get; init; }

    /// <summary>Lines about what the program understands besides, for whoever mistypes an option.</summary>
    public string OtherOptions { get; init; } = "";

    /// <summary>Reads "--frames 30", "--screenshot file.png", "--size 540x960" and "--quality low".</summary>
    /// <exception cref="StartFailure">An option is unknown or has no value.</exception>
    public WindowSettings With(ReadOnlySpan<string> options)
    {
        if (options.IsEmpty)
            return this;

        if (options.Length == 1)
            throw Unknown(options[0]);

        return With(options[0], options[1]).With(options[2..]);
    }

    private StartFailure Unknown(params string[] words) => new(
        $"""
        '{string.Join(' ', words)}' is not understood. The options are:
          --frames NUMBER        ends after so many frames
          --screenshot FILE.png  saves the last frame
          --size WIDTHxHEIGHT    opens the window in this size
          --quality STEP         one of {string.Join(", ", Passes.Quality.Steps.Select(step => step.Name))}
        {OtherOptions}
        """);

    private static bool TryReadNumber(string text, out int number) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out number) && number > 0;

    private WindowSettings With(string option, string value)
    {
        switch (option)
        {
            case "--frames" when TryReadNumber(value, out int frames):
                return this with { Frames = frames };
            case "--screenshot":
                return this with { Screenshot = Path.GetFullPath(value), HasEvenFrames = true };
            case "--quality" when Array.Exists(Passes.Quality.Steps, step => step.Name == value):
                return this with { Quality = value };
            case "--size" when value.Split('x') is [var width, var height] && TryReadNumber(width, out int x) && TryReadNumber(height, out int y):
                return this with { Width = x, Height = y };
            default:
                throw Unknown(option, value);
        }
    }
}

using System.Diagnostics;

namespace Engine.Frames;

/// <summary>The frame clock of the running game. All values stand still within a frame.</summary>
public static class Time
{
    /// <summary>Seconds of game time in one physics step.</summary>
    public const float PHYSICS_STEP = .02f;

    private static float _scale = 1;

    /// <summary>
    /// Seconds of game time since the start: stands still in a pause and runs faster at speed-up. Inside a physics step it is
    /// the moment of that step.
    /// </summary>
    public static double Now { get; internal set; }

    /// <summary>Seconds of game time since the last frame; inside a physics step, the length of that step.</summary>
    public static float Delta { get; internal set; }

    public static double UnscaledNow { get; internal set; }

    public static float UnscaledDelta { get; internal set; }

    public static int FrameCount { get; internal set; }

    /// <summary>Real seconds since the frame began, for work that stops when its share is used up.</summary>
    public static double SpentInFrame => Stopwatch.GetElapsedTime(FrameStamp).TotalSeconds;

    internal static long FrameStamp { get; set; }

    /// <summary>0 stops game time, 1 is ordinary speed.</summary>
    public static float Scale
    {
        get => _scale;
        set => _scale = value >= 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "Time cannot run backwards.");
    }

    internal static void Reset()
    {
        Now = UnscaledNow = 0;
        Delta = UnscaledDelta = 0;
        FrameCount = 0;
        _scale = 1;
    }
}

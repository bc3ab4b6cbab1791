using Engine.Desktop.Passes;
using Engine.Logging;

namespace Engine.Desktop;

/// <summary>Takes a cheaper step of quality when frames stay slow because of drawing.</summary>
internal sealed class QualityKeeper
{
    /// <summary>Frames may take this much longer than asked for.</summary>
    private const double PATIENCE = 1.35;

    private const int FRAMES = 30;

    /// <summary>Where the processor draws: a good picture that it can nearly keep up with.</summary>
    private const int FIRST_STEP_WITHOUT_CARD = 2;

    private readonly bool _isFixed;

    // Shaders and images arrive in the first frames.
    private int _ignored = 10;
    private int _step;
    private int _frames;
    private double _seconds;
    private double _drawingSeconds;

    public QualityKeeper(WindowSettings settings, bool hasGraphicsCard)
    {
        _step = hasGraphicsCard ? 0 : FIRST_STEP_WITHOUT_CARD;
        Quality = Quality.Steps[_step];
        _isFixed = settings.Quality is not null || settings.HasEvenFrames;
        if (settings.Quality is { } name)
            Quality = Quality.Steps.First(step => step.Name == name);
        else if (settings.HasEvenFrames)
            Quality = Quality.Picture;
    }

    public Quality Quality { get; private set; }

    /// <param name="seconds">What the frame took.</param>
    /// <param name="drawingSeconds">The part that was not spent on the game's own work.</param>
    public void Note(double seconds, double drawingSeconds, int framesPerSecond)
    {
        if (_isFixed || _ignored-- > 0)
            return;

        _ignored = 0;
        _seconds += seconds;
        _drawingSeconds += drawingSeconds;
        if (++_frames < FRAMES)
            return;

        double average = _seconds / FRAMES;
        if (average > PATIENCE / framesPerSecond && _drawingSeconds > _seconds / 2 && _step < Quality.Steps.Length - 1)
        {
            Quality = Quality.Steps[++_step];
            _ignored = 3;
            Log.Message($"[{nameof(QualityKeeper)}] Frames took {average * 1000:0} ms: the quality is now '{Quality.Name}'.");
        }

        (_frames, _seconds, _drawingSeconds) = (0, 0, 0);
    }
}

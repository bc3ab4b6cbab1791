using Engine.Frames;
using Engine.Input;

namespace Scenes;

/// <summary>In front of a person: steps are named and come slowly, and keys hold them, take the next one or begin again.</summary>
/// <param name="firstStep">The beginning of a step's name. All before it come without a pause; null for none.</param>
internal sealed class WorkStage(string? firstStep) : IStage
{
    public const string KEYS = "F5 begins again, F6 stops and goes on, F7 takes the next step.";

    private const double PAUSE_SECONDS = .6;

    private string? _firstStep = firstStep;
    private float _heldScale;
    private bool _takesNext;

    /// <summary>Whether the scene is to be played once more.</summary>
    public bool IsAgain { get; private set; }

    private bool IsHeld => _heldScale > 0;

    /// <summary>Follows the keys for as long as the game runs.</summary>
    public void Follow(GameLoop loop) => loop.At(FramePoint.Frame, TakeKeys);

    public async Task Announce(string step)
    {
        Console.WriteLine("  " + step);
        if (_firstStep is not null && !step.StartsWith(_firstStep, StringComparison.OrdinalIgnoreCase))
            return;

        _firstStep = null;
        double end = Time.UnscaledNow + PAUSE_SECONDS;
        await Wait.Until(() => _takesNext || !IsHeld && Time.UnscaledNow > end);
        _takesNext = false;
    }

    public void Keep(string pictureName)
    {
    }

    public void Refuse(string fault) => Console.WriteLine("  NO: " + fault);

    private void TakeKeys()
    {
        if (Keys.WentDown(Key.F5))
        {
            IsAgain = true;
            GameLoop.Current.Quit();
        }

        if (Keys.WentDown(Key.F6))
            (Time.Scale, _heldScale) = IsHeld ? (_heldScale, 0f) : (0f, Time.Scale);

        _takesNext |= Keys.WentDown(Key.F7);
    }
}

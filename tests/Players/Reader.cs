using System.Numerics;
using Engine.Frames;
using Engine.Objects;
using Engine.Text;

namespace Players;

/// <summary>
/// Reads everything on the screen while games run, and remembers texts that stay unreadable. For a moment, anything may be covered by what
/// moves or fades.
/// </summary>
public sealed class Reader : IDisposable
{
    private const int FRAMES_BETWEEN_LOOKS = 10;
    private const int MIN_LOOKS = 4;

    /// <summary>In pixels. What moves faster is an animation.</summary>
    private const float MAX_MOVEMENT = 1;

    private readonly List<string> _faults = [];
    private Dictionary<Label, (Vector2 Position, int Looks)> _suspects = [];

    public Reader()
    {
        GameLoop.Started += Join;
    }

    public IReadOnlyList<string> Faults => _faults;

    public void Dispose() => GameLoop.Started -= Join;

    private void Join(GameLoop loop) => loop.AddHandler(FramePoint.End, Look);

    private void Look()
    {
        if (Time.FrameCount % FRAMES_BETWEEN_LOOKS != 0)
            return;

        var previous = _suspects;
        _suspects = [];
        foreach (var text in UnreadableText.FindAll())
        {
            bool isStill = previous.TryGetValue(text.Label, out var last) && Vector2.Distance(last.Position, text.Position) <= MAX_MOVEMENT;
            int looks = isStill ? last.Looks + 1 : 1;
            _suspects[text.Label] = (text.Position, looks);
            if (looks == MIN_LOOKS)
                _faults.Add($"{text}");
        }
    }
}

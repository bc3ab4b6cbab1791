using Engine.Frames;

namespace Engine.Drawing;

/// <summary>
/// A picture that cameras draw into. Take one for a while with <see cref="Take"/> and give it back with
/// <see cref="Release"/>: it is then used again.
/// </summary>
public sealed class RenderTexture : Texture
{
    private static readonly List<RenderTexture> Free = [];

    private bool _isTaken = true;

    static RenderTexture() => GameLoop.Ended += DropAll;

    private RenderTexture(int width, int height) : base(width, height)
    {
        Name = nameof(RenderTexture);
    }

    /// <summary>How many were taken and not given back.</summary>
    public static int TakenCount { get; private set; }

    public static RenderTexture Take(int width, int height)
    {
        int place = Free.FindIndex(free => free.Width == width && free.Height == height);
        var texture = place < 0 ? new RenderTexture(width, height) : Free[place];
        if (place >= 0)
            Free.RemoveAt(place);

        texture._isTaken = true;
        TakenCount++;
        return texture;
    }

    /// <summary>Gives it back. Its content is lost.</summary>
    public void Release()
    {
        const int MAX_FREE = 8;
        if (!_isTaken)
            return;

        _isTaken = false;
        TakenCount--;
        Free.Add(this);
        if (Free.Count <= MAX_FREE)
            return;

        Graphics.Device.Forget(Free[0]);
        Free.RemoveAt(0);
    }

    /// <summary>A plain texture with what was drawn so far. It can be shown much smaller.</summary>
    public Texture Read()
    {
        var copy = new Texture(Width, Height) { Name = Name, IsSharp = IsSharp, Repeats = Repeats, CanShrink = true };
        Graphics.Device.Read(this, copy.Pixels);
        copy.MarkChanged();
        return copy;
    }

    private static void DropAll()
    {
        foreach (var texture in Free)
            Graphics.Device.Forget(texture);

        Free.Clear();
        TakenCount = 0;
    }
}

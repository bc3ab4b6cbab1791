using Engine.Frames;
using Engine.Objects;

namespace Tesk.Utils.Routines;

/// <summary>Makes a routine wait for a number of frames, counted from when it yields this.</summary>
public sealed class WaitForFrames(int frameCount) : IRoutineWait
{
    private readonly int _frameCount = frameCount >= 1
        ? frameCount
        : throw new ArgumentOutOfRangeException(nameof(frameCount), frameCount, "Cannot wait for less that 1 frame");

    private int? _end;

    public bool KeepWaiting => Time.FrameCount < (_end ??= Time.FrameCount + _frameCount);
}

using Xunit.Sdk;

namespace Runner;

/// <summary>Tests that <c>./check windows</c> skips, and why.</summary>
internal static class WindowsSkips
{
    private const string WAITS = "On Windows, .NET allocates 32 bytes whenever a task waits for the next frame.";

    private static readonly Dictionary<string, string> Reasons = new()
    {
        ["FrameCostTests.Frames_in_which_nothing_new_happens_allocate_nothing"] = WAITS,
        ["FrameOrderTests.A_steady_frame_allocates_nothing"] = WAITS,
        ["TextTests.Texts_are_sorted_in_natural_order"] = "Wine compares numbers in texts digit by digit.",
    };

    /// <returns>Why the test can't run here, or null if it can. On Windows, this program only runs in Wine.</returns>
    public static string? Find(IXunitTestCase test) =>
        OperatingSystem.IsWindows() ? Reasons.GetValueOrDefault($"{test.TestMethod.TestClass.Class.ToRuntimeType().Name}.{test.TestMethod.Method.Name}") : null;
}

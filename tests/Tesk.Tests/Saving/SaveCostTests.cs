using System.Diagnostics;
using Tesk.Saving;

namespace Tesk.Tests.Saving;

public sealed class SaveCostTests : IDisposable
{
    private const int VARIABLES = 1000;
    private const int LETTERS = (1 << 20) / VARIABLES;
    private const int FRAMES_A_SECOND = 60;

    private readonly TeskGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_megabyte_in_a_thousand_variables_is_saved_beside_the_frames()
    {
        var variables = Enumerable.Range(0, VARIABLES).Select(MakeLong).ToArray();
        var storage = variables[0].ContainerDefinition.ContainerStorage;
        var frames = new double[30 * FRAMES_A_SECOND];
        for (int frame = 0; frame < frames.Length; frame++)
        {
            var watch = Stopwatch.StartNew();
            Fill(variables[frame % VARIABLES], (char)('a' + frame % 26));
            _game.StepFrames();
            frames[frame] = watch.Elapsed.TotalMilliseconds;
            storage.FinishWriting();
        }

        // The slowest frame of each second is the one that saves; what else the machine does moves a few of them.
        double[] saving = [.. frames.Chunk(FRAMES_A_SECOND).Select(second => second.Max()).Order()];
        Assert.InRange(saving[saving.Length / 2], 0, 2);
    }

    private static PersistentStringVariable MakeLong(int number)
    {
        var variable = SavedVariables.Make<PersistentStringVariable>($"text {number}");
        Fill(variable, 'x');
        return variable;
    }

    private static void Fill(PersistentStringVariable variable, char letter) =>
        variable.SetValue(new string(letter, LETTERS), DirtyFlag.OnEndOfFrame);
}

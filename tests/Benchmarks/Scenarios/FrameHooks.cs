using Engine.Frames;
using Engine.Objects;

namespace Benchmarks.Scenarios;

public sealed class FrameHooks : AScenario
{
    public override string Name => "2,000 objects with frame hooks";

    public override double BudgetMilliseconds => .15;

    public override void Build(Scene scene)
    {
        for (int i = 0; i < 2000; i++)
            scene.Add($"Object {i}").Add(new Counter());
    }

    private sealed class Counter : Component
    {
        public double Seconds { get; private set; }

        protected override void OnFrame() => Seconds += Time.Delta;
    }
}

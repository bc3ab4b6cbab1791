using Engine.Frames;
using Engine.Objects;

namespace Benchmarks;

/// <summary>Something that a heavy battle does in every frame, with the time that it may take.</summary>
public abstract class AScenario
{
    public abstract string Name { get; }

    public abstract double BudgetMilliseconds { get; }

    /// <summary>Fills the scene of a new game.</summary>
    public abstract void Build(Scene scene);

    /// <summary>Has a new game ready for measuring.</summary>
    public void Begin(GameLoop loop)
    {
        loop.Enter();
        var preparation = Prepare();
        while (!preparation.IsCompleted)
            loop.Step(Time.PHYSICS_STEP);

        preparation.GetAwaiter().GetResult();
        loop.Scenes.Create("Benchmark", Build);
    }

    /// <summary>What changes from frame to frame without a hook of its own.</summary>
    public virtual void Change(int frame)
    {
    }

    /// <summary>One frame with one physics step.</summary>
    public void Step(GameLoop loop)
    {
        Change(Time.FrameCount);
        loop.Step(Time.PHYSICS_STEP);
    }

    public override string ToString() => Name;

    /// <summary>What must be loaded before the scene can be filled.</summary>
    protected virtual Task Prepare() => Task.CompletedTask;
}

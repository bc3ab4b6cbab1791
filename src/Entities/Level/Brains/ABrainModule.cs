using Entities.Level.Saving;
using Entities.Level.Spawning;
using Tesk.Core.GlobalManager;

namespace Entities.Level.Brains;

/// <summary>One behaviour of an enemy. Each enemy has modules of its own.</summary>
public abstract class ABrainModule
{
    public BrainController Brain { get; internal set; } = null!;

    public LevelInstance LevelInstance => Brain.LevelInstance;

    protected static EnemySpawnerController? Spawner => AGame.Service<LevelManager>()?.LevelSceneHandler?.EnemySpawnerController;

    /// <summary>Once, before anything else: adds to the enemy what the behaviour needs there.</summary>
    public virtual void OnModuleAdded()
    {
    }

    /// <summary>Also after each stun: the behaviour begins anew.</summary>
    public virtual void OnModuleEnabled()
    {
    }

    public virtual void OnModuleDisabled()
    {
    }
}

/// <summary>A behaviour that has its turn in every physics step.</summary>
public abstract class AExecutableBrainModule : ABrainModule
{
    public bool Enabled { get; set; }

    public override void OnModuleEnabled() => Enabled = true;

    public override void OnModuleDisabled() => Enabled = false;

    /// <param name="cancellationToken">For what it leaves running.</param>
    public abstract void Execute(CancellationToken cancellationToken);
}

using Engine.Objects;
using Entities.Level.Board;
using Entities.Level.Projectiles;
using Entities.Level.Spawning;
using Entities.Level.Towers;
using Entities.Level.Units.Player;
using Tesk.Core.GlobalManager;

namespace Entities.Level;

/// <summary>Everything in the scene of a battle that others ask for.</summary>
public sealed class LevelSceneHandler : Component
{
    public GridController _GridController = null!;
    public EnemySpawnerController _EnemySpawnerController = null!;
    public TowerFactory _TowerFactory = null!;
    public LevelPools _LevelPoolController = null!;
    public PlayerController _PlayerController = null!;
    public SceneObject _ProjectileRoot = null!;
    public LevelBoundsController _EnemyBoundsController = null!;

    public GridController GridController => _GridController;

    public EnemySpawnerController EnemySpawnerController => _EnemySpawnerController;

    public TowerFactory TowerFactory => _TowerFactory;

    public LevelPools LevelPoolController => _LevelPoolController;

    public PlayerController PlayerController => _PlayerController;

    public SceneObject ProjectileRoot => _ProjectileRoot;

    public LevelBoundsController EnemyBoundsController => _EnemyBoundsController;

    protected override void OnActivate() => AGame.Service<LevelManager>()?.SetSceneHandler(this);

    protected override void OnDeactivate() => AGame.Service<LevelManager>()?.SetSceneHandler(null);
}

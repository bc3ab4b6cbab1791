using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui;
using Entities.Artwork;
using Entities.Pooling;

namespace Entities.Showcase;

/// <summary>A battle that plays itself: enemies come without end, towers shoot them down. It shows the game's look and has no rules.</summary>
public sealed class Skirmish : Component
{
    private const int COLUMNS = 7;
    private const int ROWS = 5;
    private const float SPAWN_SECONDS = .8f;

    private static readonly int[][] OpenRows =
        [[1, 2], [0, 1, 2, 3], [0, 1, 2, 3, 4], [0, 1, 2, 3, 4], [0, 1, 2, 3, 4], [0, 1, 2, 3], [1, 2]];

    private static readonly (TowerLook Look, int Tier, int Column, int Row)[] Towers =
    [
        (TowerLook.TwinGun, 3, 3, 0), (TowerLook.RepairNode, 1, 2, 0), (TowerLook.ShieldDome, 1, 1, 1), (TowerLook.RocketRack, 2, 2, 2),
        (TowerLook.PrismLaser, 2, 3, 1), (TowerLook.CoinPress, 2, 4, 0), (TowerLook.RailCannon, 1, 4, 1), (TowerLook.PrismLaser, 1, 5, 2),
        (TowerLook.TwinGun, 1, 5, 1), (TowerLook.TwinGun, 2, 2, 4), (TowerLook.TwinGun, 1, 1, 3), (TowerLook.ChargeCell, 1, 5, 0),
    ];

    // The common ones come more often.
    private static readonly EnemyLook[] Comers =
        [EnemyLook.Drone, EnemyLook.Dart, EnemyLook.Drone, EnemyLook.Gunner, EnemyLook.Dart, EnemyLook.Brute, EnemyLook.Ram, EnemyLook.Lancer];

    private readonly List<SkirmishEnemy> _enemies = [];
    private int _comers;
    private double _nextComer;

    public SpawnPool Pool { get; } = new();

    public SceneObject Canvas { get; private set; } = null!;

    public IReadOnlyList<SkirmishEnemy> Enemies => _enemies;

    public static void Build(Scene scene)
    {
        scene.Add(BattleView.CreateCamera().Object);
        AddBoard(scene);
        var ship = scene.Add(Figures.Ship());
        ship.Transform.LocalPosition = new Vector3(0, -.1f, -1.86f);
        ship.Transform.LocalRotation = new Vector3(-2.3f, 0, 0).ToRotation();
        ship.Transform.LocalScale = new Vector3(.84f);

        var canvas = scene.Add("Canvas", isRectangle: true);
        canvas.Add(new Canvas { CatchesPointer = false });
        var root = scene.Add("Skirmish");
        var skirmish = root.Add(new Skirmish { Canvas = canvas });
        root.Add(skirmish.Pool);
        foreach (var (look, tier, column, row) in Towers)
            AddTower(scene, skirmish, look, tier, PlaceOf(column, row));
    }

    public void Remove(SkirmishEnemy enemy)
    {
        _enemies.Remove(enemy);
        enemy.Object.Destroy();
    }

    protected override void OnFrame()
    {
        if (Time.Now < _nextComer)
            return;

        _nextComer = Time.Now + SPAWN_SECONDS;
        var look = Comers[_comers % Comers.Length];
        var figure = Figures.Enemy(look);
        figure.Transform.LocalPosition = new Vector3(NextLane(), .5f, 14.5f);
        _enemies.Add(figure.Add(new SkirmishEnemy(this, look)));
        Object.Scene!.Add(figure);
    }

    /// <summary>Steps of the golden ratio keep each one far from those before it.</summary>
    private float NextLane()
    {
        const float WIDTH = 5.6f;
        const float GOLDEN = .618034f;
        return (++_comers * GOLDEN % 1 - .5f) * WIDTH;
    }

    private static Vector3 PlaceOf(int column, int row) =>
        new((column - COLUMNS / 2) * Hexes.COLUMN_STEP, 0, (row + (column % 2 == 1 ? .5f : 0)) * Hexes.ROW_STEP);

    private static void AddBoard(Scene scene)
    {
        var board = scene.Add("Board");
        for (int column = 0; column < COLUMNS; column++)
        {
            for (int row = 0; row < ROWS; row++)
            {
                var look = OpenRows[column].Contains(row) ? CellLook.Open : CellLook.Locked;
                var cell = new SceneObject("Cell", board);
                cell.Transform.LocalPosition = PlaceOf(column, row);
                cell.Add(new MeshRenderer(Models.Cell(look, column * 2 + row)));
            }
        }
    }

    private static void AddTower(Scene scene, Skirmish skirmish, TowerLook look, int tier, Vector3 place)
    {
        var tower = scene.Add(Figures.Tower(look, tier));
        tower.Transform.LocalPosition = place;
        if (SkirmishTower.CanShoot(look))
            tower.Add(new SkirmishTower(skirmish, look));
    }
}

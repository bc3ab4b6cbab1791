using System.Numerics;
using Engine.Drawing;

namespace Entities.Artwork;

/// <summary>How a kind of enemy looks: the outline by which a player tells it apart, and the fire behind the fast ones.</summary>
public sealed class EnemyLook
{
    /// <summary>A round crab with one eye and two pincers: the common one.</summary>
    public static readonly EnemyLook Drone = new("drone", SmallEnemies.Drone);

    /// <summary>A swept arrow that dodges.</summary>
    public static readonly EnemyLook Dart = new("dart", SmallEnemies.Dart) { Engines = [new(-.15f, 0, -.5f), new(.15f, 0, -.5f)] };

    /// <summary>A spiked bomb that throws itself at the ship.</summary>
    public static readonly EnemyLook Ram = new("ram", SmallEnemies.Ram) { Engines = [new(0, .02f, -.45f)] };

    /// <summary>A shell with two long guns ahead.</summary>
    public static readonly EnemyLook Gunner = new("gunner", SmallEnemies.Gunner);

    /// <summary>A needle with a lens and a ring, which fires a beam.</summary>
    public static readonly EnemyLook Lancer = new("lancer", SmallEnemies.Lancer) { Engines = [new(0, 0, -.82f)] };

    /// <summary>A broad hive that lets drones out of its bays.</summary>
    public static readonly EnemyLook Carrier = new("carrier", LargeEnemies.Carrier) { IsLarge = true };

    /// <summary>Three pods that part when it breaks.</summary>
    public static readonly EnemyLook Cluster = new("cluster", SmallEnemies.Cluster);

    /// <summary>One of those pods.</summary>
    public static readonly EnemyLook Splinter = new("splinter", SmallEnemies.Splinter) { Engines = [new(0, .02f, -.26f)] };

    /// <summary>A heavy gunship, the elite of a wave.</summary>
    public static readonly EnemyLook Brute = new("brute", LargeEnemies.Brute) { IsLarge = true };

    /// <summary>The boss: a horned fortress.</summary>
    public static readonly EnemyLook Overlord = new("overlord", LargeEnemies.Overlord) { IsLarge = true };

    public static readonly IReadOnlyList<EnemyLook> All = [Drone, Dart, Ram, Gunner, Lancer, Carrier, Cluster, Splinter, Brute, Overlord];

    private readonly Func<MeshBuilder> _build;

    private EnemyLook(string name, Func<MeshBuilder> build) => (Name, _build) = (name, build);

    public string Name { get; }

    /// <summary>Where fire comes out behind it.</summary>
    public IReadOnlyList<Vector3> Engines { get; private init; } = [];

    /// <summary>Whether it may have the details of a thing that comes alone.</summary>
    public bool IsLarge { get; private init; }

    public override string ToString() => Name;

    internal MeshBuilder Build() => _build();
}

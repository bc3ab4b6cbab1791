namespace Entities.Artwork;

/// <summary>The outlines by which a player tells enemies apart.</summary>
public enum EnemyLook
{
    /// <summary>A round crab with one eye and two pincers: the common one.</summary>
    Drone,

    /// <summary>A swept arrow that dodges.</summary>
    Dart,

    /// <summary>A spiked bomb that throws itself at the ship.</summary>
    Ram,

    /// <summary>A shell with two long guns ahead.</summary>
    Gunner,

    /// <summary>A needle with a lens and a ring, which fires a beam.</summary>
    Lancer,

    /// <summary>A broad hive that lets drones out of its bays.</summary>
    Carrier,

    /// <summary>Three pods that part when it breaks.</summary>
    Cluster,

    /// <summary>One of those pods.</summary>
    Splinter,

    /// <summary>A heavy gunship, the elite of a wave.</summary>
    Brute,

    /// <summary>The boss: a horned fortress.</summary>
    Overlord,
}

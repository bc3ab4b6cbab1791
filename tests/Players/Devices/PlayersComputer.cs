namespace Players.Devices;

/// <summary>Where the player has left a game.</summary>
public enum GameState
{
    Off = 0,
    InMenu = 1,
    AtTower = 2,
    InRun = 3,
}

/// <summary>A computer, and what its game has to contain.</summary>
public sealed class PlayersComputer(ComputerProcess process, DriveClient drive) : IDisposable
{
    public ComputerProcess Process => process;

    public DriveClient Drive => drive;

    public string Name => process.Name;

    public GameState State { get; set; }

    public bool IsMinimised { get; set; }

    /// <summary>After the last command. The game may have been closed since.</summary>
    public GameReport? Report { get; set; }

    public PlayedGame Game { get; set; } = PlayedGame.Empty;

    /// <summary>What was paid for and has to be in the game, unless the last check has found that it is gone.</summary>
    public HashSet<string> Purchases { get; set; } = [];

    /// <summary>
    /// Whether the player has restored a backup. If it contains what they had once given up for another game, they may want it back.
    /// </summary>
    public bool IsRestored { get; set; }

    /// <summary>The other game as it was when the game asked.</summary>
    public PlayedGame? Offered { get; set; }

    /// <summary>The two games that the player could choose from.</summary>
    public (PlayedGame Game, PlayedGame Other, bool IsLocalGreen)? LastQuestion { get; set; }

    /// <summary>A copy of the saves, and what they contain.</summary>
    public (string Folder, PlayedGame Game, GameReport Report)? Backup { get; set; }

    public void Dispose() => process.Dispose();
}

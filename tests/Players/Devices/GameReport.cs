namespace Players.Devices;

/// <summary>What the player does next at a computer.</summary>
/// <param name="Time">In UTC ticks. The clock of the computer may be wrong.</param>
/// <param name="Mark">Recognises the deed afterwards, in whichever game it ends up. Empty if it isn't progress.</param>
public sealed record ComputerCommand(string Action, string Detail, long Time, string Mark);

/// <summary>What a deed has brought or cost.</summary>
public sealed record WalletChange(long Coins, long Gems);

/// <summary>The game of a computer after a command.</summary>
/// <param name="Obstacle">What kept the player from doing it, or null.</param>
/// <param name="IsStuck">Whether the player will never be able to do it.</param>
/// <param name="Marks">Those of everything that was done in the game.</param>
/// <param name="Changes">What the marks since the last report stand for.</param>
/// <param name="Stage">The highest stage that was won, counted from 1.</param>
/// <param name="TowerLevels">Of all towers together.</param>
/// <param name="IsInRun">Whether the player is in a run, perhaps one from before a restart.</param>
/// <param name="IsAsking">Whether the player sees the question.</param>
/// <param name="IsLocalGreen">Whether the green button continues with the game of this computer.</param>
/// <param name="Seconds">How long all that took.</param>
public sealed record GameReport(
    string? Obstacle, bool IsStuck, string[] Marks, Dictionary<string, WalletChange> Changes, long Coins, long Gems, long Stage, long TowerLevels,
    bool IsInRun, bool IsAsking, bool IsLocalGreen, double Seconds);

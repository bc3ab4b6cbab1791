namespace Lab;

/// <summary>How a run went for the ship. See <see cref="FallMeter"/>.</summary>
/// <param name="Stage">Starting at 1.</param>
/// <param name="Wave">The last one, starting at 1.</param>
internal sealed record Fight(int Stage, bool IsWon, int Wave, double Minutes, float LowestHull, double? Seconds, string Killers);

namespace Players;

/// <summary>A stage that is played for the first time.</summary>
public static class FirstTry
{
    /// <param name="stage">From 0 on.</param>
    /// <param name="seed">Another one deals other cards.</param>
    public static GameSession Begin(int stage, int seed)
    {
        var game = Prepare(stage, seed);
        game.Play();
        return game;
    }

    /// <summary>The player before the stage, still at home.</summary>
    public static GameSession Prepare(int stage, int seed)
    {
        var game = new GameSession(seed);
        StagePlayer.Become(stage);
        return game;
    }
}

using Engine.Assets;
using Engine.Frames;
using Engine.Objects;
using Entities.Seasonality.ModuleBundles.Challenges;
using Tesk.Core.GlobalManager;
using Tesk.Saving;
using Tesk.Seasonality;
using Tesk.Seasonality.Season;

namespace Players;

/// <summary>A stage that is played for the first time.</summary>
public static class FirstTry
{
    /// <summary>From the start of one challenge to that of the next.</summary>
    private const double DAYS_OF_CHALLENGE = 4;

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

    /// <summary>A stage of a challenge, for a player who has come that far in the campaign. Its towers can be placed.</summary>
    /// <param name="stage">Of the campaign, from 0 on.</param>
    /// <param name="challenge">Its place in the rotation, from 0 on.</param>
    /// <param name="step">The stage of the challenge, from 0 on.</param>
    public static GameSession BeginChallenge(int stage, int seed, int challenge, int step)
    {
        var game = Prepare(stage, seed);
        var seasons = AGame.Need<SeasonalityManager>();
        Assets.Load<PersistentDateTimeVariable>("saves/challenge-start")
            .SetValue(Clock.UtcNow.AddDays(-DAYS_OF_CHALLENGE * challenge - .5), DirtyFlag.Manual);
        seasons.RefreshSeasons(terminateExisting: false);
        if (!seasons.TryGetModule<ChallengeLevelModule>(out var module, seasonPredicate: static season => season.CurrentState == SeasonState.InProgress))
            throw new InvalidOperationException("No challenge is on.");

        module.SaveData.MaxReachedStageIndex = step;
        game.Levels.StartLevel(module.GenerateLevelContext());
        game.StepUntil(() => game.Field.Exists() && game.Field.DragInteractionHandler.Enabled, "the board opened");
        return game;
    }
}

namespace Entities.Seasonality.ModuleBundles.Challenges.UI;

/// <summary>A stage of the challenge in the row of all stages.</summary>
public sealed record ChallengeStageScrollerItemData(int StageIndex, bool IsCompleted, bool IsUnlocked, ChallengeLevelModule ChallengeLevelModule);

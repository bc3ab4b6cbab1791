using Entities.Home.Stages;
using Entities.Level.Difficulty;
using Entities.Modifiers;
using Entities.WorldProgress;
using Players;
using Tesk.Core.GlobalManager;
using Tesk.Modifiers.Templates;
using Tesk.Modifiers.Variables;

namespace Entities.Tests.Home.Stages;

public sealed class EnemyStrengthTests
{
    /// <param name="stage">Starts at 0.</param>
    [Theory]
    [InlineData(0, false, "x1", "x1")]
    [InlineData(1, true, "x1.03", "x1.04")]
    [InlineData(400, true, "x13", "x17")]
    public void Home_tells_how_much_stronger_enemies_are_than_in_the_first_stage(int stage, bool isShown, string attack, string health)
    {
        using var game = new GameSession();
        WorldLevelDifficultyScalingPreset.Instance._Modifiers =
        [
            new FloatLevelableModifierTemplate<DamageModifier> { _Type = FloatModifierType.AdditivePercentage, _LevelData = [new(1, 3)] },
            new FloatLevelableModifierTemplate<MaxHealthModifier> { _Type = FloatModifierType.AdditivePercentage, _LevelData = [new(1, 4)] },
        ];
        var display = game.Find<StageDisplay>();
        display.SetStage(AGame.Require<WorldManager>().GetOrCreateStageInstance(stage));
        Assert.Equal((isShown, attack, health), (display._EnemyBonuses.ActiveSelf, display._EnemyAttackText.Text, display._EnemyHealthText.Text));
    }
}

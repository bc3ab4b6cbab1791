using Entities.Modifiers.Attributes;

namespace Entities.Tests.Modifiers.Attributes;

public sealed class AttributeFieldTests
{
    [Theory]
    [InlineData(new int[0], new int[0], 5, 0, 0)]
    [InlineData(new[] { 3 }, new[] { 7 }, 2, 14, 0)]
    [InlineData(new[] { 3 }, new[] { 7 }, 4, 28, 7)]
    [InlineData(new[] { 1, 2 }, new[] { 10, 2 }, 1, 10, 10)]
    [InlineData(new[] { 1, 2 }, new[] { 10, 2 }, 6, 20, 2)]
    [InlineData(new[] { 1, 2, 5 }, new[] { 10, 2, 5 }, 6, 26, 5)]
    public void Values_grow_level_by_level(int[] levels, int[] increments, int level, int value, int increment)
    {
        var field = new IntLevelableAttributeField
        {
            _LevelData = [.. levels.Zip(increments, static (from, by) => new LevelableAttributeField<int>.LevelData(from, by))],
        };
        Assert.Equal((value, increment), (field.GetTypedValue(level), field.GetLevelIncrementValue(level)));
    }

    [Fact]
    public void Fractions_of_a_coin_add_up()
    {
        var variables = new PlayerVariables();
        variables.RunCoinGain.BaseValue = .4f;
        Assert.Equal([0, 0, 1, 0, 1], Enumerable.Range(0, 5).Select(_ => variables.MultiplyRunCoins(1)));
    }
}

using Entities.Utils;

namespace Entities.Tests.Utils;

public sealed class NumberTextTests
{
    [Theory]
    [InlineData(.35f, "0.4")]
    [InlineData(7, "7")]
    [InlineData(99.94f, "99.9")]
    [InlineData(99.96f, "100")]
    [InlineData(754.4f, "754")]
    [InlineData(-1204.5f, "-1,205")]
    [InlineData(10_715.2f, "10,715")]
    [InlineData(12_345_678, "12,345K")]
    public void Only_small_numbers_have_decimals(float value, string text) => Assert.Equal(text, NumberText.Format(value));

    [Theory]
    [InlineData(96, "+96")]
    [InlineData(-2.5f, "-2.5")]
    [InlineData(.04f, "")]
    public void Changes_have_a_sign(float change, string text) => Assert.Equal(text, NumberText.FormatChange(change));

    [Theory]
    [InlineData(1, "x1")]
    [InlineData(1.04f, "x1.04")]
    [InlineData(6.16f, "x6.16")]
    [InlineData(43.66f, "x44")]
    [InlineData(1_234, "x1,234")]
    public void Factors_are_short(float factor, string text) => Assert.Equal(text, NumberText.FormatFactor(factor));
}

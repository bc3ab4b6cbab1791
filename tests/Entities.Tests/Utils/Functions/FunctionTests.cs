using Entities.Utils.Functions;

namespace Entities.Tests.Utils.Functions;

public sealed class FunctionTests
{
    [Theory]
    [InlineData(0, 10)]
    [InlineData(3, 14)]
    [InlineData(7, 24)]
    [InlineData(12, 33)]
    public void A_broken_line_changes_its_slope(float x, float expected)
    {
        var line = new PiecewiseContinuousLinearFunction
        {
            _YShift = 10,
            _Segments = [new() { _FromValue = 1, _Increment = 2 }, new() { _FromValue = 5, _Increment = 3 }, new() { _FromValue = 10 }],
        };
        Assert.Equal(expected, line.Evaluate(x));
    }

    [Fact]
    public void Ranges_exclude_their_bound_and_functions_include_it()
    {
        PiecewiseFunction.FunctionEntry Entry(float to, float value) => new() { _RangeTo = to, _Function = new LinearFunction { _YShift = value } };
        var function = new PiecewiseFunction { _Functions = [Entry(10, 1), Entry(20, 2)] };
        Assert.Equal([1f, 2f, 2f], new[] { 10, 10.5f, 25 }.Select(function.Evaluate));
        Assert.Same(function._Functions[1], function._Functions.GetElementForValue(10));
        Assert.Null(function._Functions.GetElementForValue(20));
    }
}

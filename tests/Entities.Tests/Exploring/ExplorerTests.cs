using Players.Exploring;

namespace Entities.Tests.Exploring;

public sealed class ExplorerTests
{
    /// <summary>The world starts with 1. Longer sequences lead to the same faults.</summary>
    [Fact]
    public void The_shortest_sequence_is_found_for_each_fault()
    {
        var explorer = new Explorer(static () => new Calculator());
        explorer.Explore(depth: 5, TimeSpan.FromMinutes(1));
        Assert.Equal(5, explorer.CompletedDepth);
        Assert.Equal(
            [
                ("No result is 14", "add 3, add 3, double"),
                ("No result is a multiple of 11", "add 3, double, add 3, print"),
                ("Nothing throws a DivideByZeroException", "add 3, add 3, divide by 0"),
            ],
            explorer.Faults.Select(static fault => (fault.Rule, string.Join(Explorer.SEPARATOR, fault.Events))).Order());
        Assert.All(explorer.Faults, fault => Assert.Equal(fault.Rule, explorer.Replay(fault.Events)?.Rule));
        Assert.Null(explorer.Replay(["add 3", "print"]));
    }

    /// <summary>The results up to 10 are 1, 2, 4, 5, 7, 8 and 10, and 11, 13, 16 and 20 follow. Many more sequences lead there.</summary>
    [Fact]
    public void Equal_worlds_are_only_explored_once()
    {
        var explorer = new Explorer(static () => new Calculator(max: 10));
        explorer.Explore(depth: 100, TimeSpan.FromMinutes(1));
        Assert.Equal(11, explorer.StateCount);
    }

    private sealed class Calculator(long max = long.MaxValue) : IExploredWorld
    {
        private long _result = 1;

        public IEnumerable<string> Events => _result > max ? [] : _result == 7 ? ["add 3", "divide by 0", "double"] : ["add 3", "double"];

        public IEnumerable<string> Endings => ["clear", "print"];

        public string State => $"{_result}";

        public void Play(string name)
        {
            _result = name switch
            {
                "add 3" => _result + 3,
                "double" => _result * 2,
                "divide by 0" => throw new DivideByZeroException(),
                "clear" => 0,
                _ => _result,
            };
            if (_result == 14)
                throw new BrokenRuleException("No result is 14", "It is");

            if (name == "print" && _result % 11 == 0)
                throw new BrokenRuleException("No result is a multiple of 11", $"{_result}");
        }

        public void Dispose()
        {
        }
    }
}

using Entities.Tests.Content;
using Players;

namespace Entities.Tests.Run;

public sealed class MissingServiceTests : IDisposable
{
    private readonly ContentCopy _content = new();

    public void Dispose() => _content.Dispose();

    /// <summary>Players could finish a stage without this one.</summary>
    [Fact]
    public void The_log_names_a_service_that_is_not_loaded()
    {
        ContentCopy.Change("loading/group-run", "\"Services/Armory\",", "");
        using var game = new GameSession();
        Assert.Equal("[LoaderController] No group of 'setup' loads 'Services/Armory'.", game.Errors.First());
    }

    [Fact]
    public void Loading_ends_if_the_screens_are_missing()
    {
        ContentCopy.Change("loading/group-screens", "\"Services/Screens\",", "");
        Assert.Contains("needs the service ScreenManager", Assert.Throws<TimeoutException>(static () => new GameSession()).Message);
    }
}

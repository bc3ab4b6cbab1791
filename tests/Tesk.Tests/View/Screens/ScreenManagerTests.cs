using Engine.Objects;
using Tesk.Tests.View.Windows;
using Tesk.View.Screens;

namespace Tesk.Tests.View.Screens;

public sealed class ScreenManagerTests : IDisposable
{
    private static readonly AssetRuntimeScreenDefinition Home = new("Home", "Test/Home");
    private static readonly AssetRuntimeScreenDefinition Battle = new("Battle", "Test/Battle");
    private static readonly AssetRuntimeScreenDefinition Broken = new("Broken", "Test/Broken");

    private readonly WindowGame _game = new();
    private readonly ScreenManager _screens;

    public ScreenManagerTests()
    {
        Scenes.Register("Test/Home", scene => scene.Add("Home").Add(new NotingScreen()));
        Scenes.Register("Test/Battle", scene => scene.Add("Battle").Add(new NotingScreen()));
        Scenes.Register("Test/Broken", _ => throw new InvalidOperationException("A wall is missing."));
        _screens = _game.Game.Add(new ScreenManager());
        _game.Game.Run(() => _screens.Load(_ => { }));
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_change_shows_the_new_screen_and_unloads_the_old_one()
    {
        Assert.True(_game.Game.Run(() => _screens.ChangeScreenAsync(Home, 7)));
        var home = (NotingScreen)_screens.ActiveSceneController!;
        Assert.Equal(["prepare 7", "opened", "focus True", "ready"], home.Notes);

        Assert.True(_game.Game.Run(() => _screens.ChangeScreenAsync(Battle)));
        Assert.Equal(["closing", "will destroy", "focus False"], home.Notes[4..]);
        Assert.Equal("Battle", _screens.CurrentScreenID);
        _game.Game.StepFrames(2);
        Assert.Null(Scenes.Current.Find("Home"));
        Assert.Empty(_game.Game.Errors);
    }

    [Fact]
    public void A_screen_that_fails_leaves_the_old_one_and_the_next_change_works()
    {
        _game.Game.Run(() => _screens.ChangeScreenAsync(Home));
        Assert.False(_game.Game.Run(() => _screens.ChangeScreenAsync(Broken)));
        Assert.Equal("Home", _screens.CurrentScreenID);
        Assert.True(_screens.ActiveSceneController!.HasFocus);
        Assert.Contains(_game.Game.Errors, line => line.Contains("Couldn't load screen [Broken]"));

        Assert.True(_game.Game.Run(() => _screens.ChangeScreenAsync(Battle)));
    }

    private sealed class NotingScreen : BaseScreenController
    {
        public List<string> Notes { get; } = [];

        public override void PrepareScreen(IReadOnlyList<object?> parameters) => Notes.Add($"prepare {GetParam<int>(parameters)}");

        public override void OnScreenOpened() => Notes.Add("opened");

        public override void OnScreenReady() => Notes.Add("ready");

        public override void OnScreenWillDestroy() => Notes.Add("will destroy");

        public override void OnScreenClosing()
        {
            base.OnScreenClosing();
            Notes.Add("closing");
        }

        protected override void OnScreenFocusChange(bool hasFocus) => Notes.Add($"focus {hasFocus}");
    }
}

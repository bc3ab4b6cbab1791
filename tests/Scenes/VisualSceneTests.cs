using Engine.Drawing;
using Engine.Ui;
using Testing;

namespace Scenes;

public sealed class VisualSceneTests
{
    public static TheoryData<string> Names => [.. VisualScenes.Names];

    [Theory]
    [MemberData(nameof(Names))]
    public void A_scene_plays_its_steps_without_a_window(string name)
    {
        using var game = new HeadlessGame();
        var stage = new CheckingStage();
        game.Run(() => VisualScenes.Create(name).Play(stage), atMostSeconds: 900);
        Assert.Empty(game.Errors);
        Assert.True(stage.PictureCount > 0, "The scene keeps no picture.");
    }

    /// <summary>Without a graphics card a picture is not blank when something is there to be drawn. Its texts stay in their boxes.</summary>
    private sealed class CheckingStage : IStage
    {
        public int PictureCount { get; private set; }

        public Task Announce(string step) => Task.CompletedTask;

        public void Keep(string pictureName)
        {
            PictureCount++;
            bool showsWorld = Camera.Main is not null && GameScenes.Current.FindFirst<ARenderer>() is not null;
            Assert.True(showsWorld || Canvases.Current.DrawList.VertexCount > 0, $"The picture {pictureName} is blank.");
            Assert.Empty(TextFit.FindOverflows());
        }
    }
}

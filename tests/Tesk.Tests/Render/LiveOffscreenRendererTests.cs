using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Layout;
using Tesk.Render;
using Tesk.Tests.CustomUI;

namespace Tesk.Tests.Render;

public sealed class LiveOffscreenRendererTests
{
    [Fact]
    public void The_camera_renders_at_the_size_that_a_layout_gives_the_image()
    {
        using var game = new CanvasGame();
        var camera = game.Add(new Camera { Enabled = false });
        var column = CanvasGame.CreateBox();
        column.Add(new VerticalLayout { FillsWidth = true, FillsHeight = true });
        var picture = new SceneObject("Picture", column, isRectangle: true);
        picture.Add(new LiveOffscreenRenderer { _OutputImage = picture.Add(new RawImage()), _RenderCamera = camera });
        picture.Rectangle.SizeDelta = Vector2.Zero;
        game.Show(column);
        foreach (int width in new[] { 200, 400 })
        {
            column.Rectangle.SizeDelta = new Vector2(width, 300);
            game.StepFrames(2);
            Assert.Equal((width, 300), (camera.Target?.Width, camera.Target?.Height));
        }

        column.SetActive(false);
        Assert.Equal((false, null), (camera.Enabled, camera.Target));
    }
}

using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;

namespace Benchmarks.Scenarios;

public sealed class ChangingCanvas : AScenario
{
    private readonly List<Image> _images = [];

    public override string Name => "5,000 canvas quads, 100 change";

    public override double BudgetMilliseconds => 1;

    public override void Build(Scene scene)
    {
        _images.Clear();
        var canvas = scene.Add("Canvas", isRectangle: true);
        canvas.Add(new Canvas());
        for (int i = 0; i < 5000; i++)
        {
            var image = new SceneObject($"Image {i}", canvas).Add(new Image());
            image.Rectangle.Place(new Vector2(.5f), new Vector2(i % 50 * 10 - 250, i / 50 * 10 - 500), new Vector2(9));
            _images.Add(image);
        }
    }

    public override void Change(int frame)
    {
        for (int i = 0; i < 50; i++)
        {
            _images[i * 100].Rectangle.AnchoredPosition = new Vector2(frame % 50, i);
            _images[i * 100 + 1].Color = Color.White.WithAlpha(frame % 50 / 50f);
        }
    }
}

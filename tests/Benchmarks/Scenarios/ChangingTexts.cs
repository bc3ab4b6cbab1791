using System.Globalization;
using System.Numerics;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;

namespace Benchmarks.Scenarios;

public sealed class ChangingTexts : AScenario
{
    private readonly List<Label> _labels = [];
    private readonly string[] _numbers = [.. Enumerable.Range(1000, 1000).Select(number => number.ToString("N0", CultureInfo.InvariantCulture))];

    public override string Name => "300 texts, 60 change";

    public override double BudgetMilliseconds => .5;

    public override void Build(Scene scene)
    {
        _labels.Clear();
        var canvas = scene.Add("Canvas", isRectangle: true);
        canvas.Add(new Canvas());
        for (int i = 0; i < 300; i++)
        {
            var label = new SceneObject($"Label {i}", canvas).Add(new Label { Font = Font.Title, Text = _numbers[i] });
            label.Rectangle.Place(new Vector2(.5f), new Vector2(i % 10 * 50 - 250, i / 10 * 20 - 300), new Vector2(50, 20));
            _labels.Add(label);
        }
    }

    public override void Change(int frame)
    {
        for (int i = 0; i < 60; i++)
            _labels[i * 5].Text = _numbers[(frame * 7 + i) % _numbers.Length];
    }
}

using System.Globalization;
using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;

namespace Entities.Showcase;

/// <summary>Damage that rises from an enemy and fades.</summary>
public sealed class RisingNumber : Component
{
    private const float SECONDS = .6f;
    private const float RISE = 36;

    private static readonly Template<RisingNumber> Template = new("Showcase/RisingNumber", () =>
    {
        var number = new SceneObject("Number", isRectangle: true);
        number.Rectangle.Place(new Vector2(.5f), Vector2.Zero, new Vector2(120, 30));
        number.Add(new Label { Font = Font.Title, HasTags = false });
        return number.Add(new RisingNumber());
    });

    private Skirmish _skirmish = null!;
    private Vector2 _start;
    private float _age;

    public static void Show(Skirmish skirmish, Vector3 place, int damage)
    {
        if (Camera.Main is not { } camera || skirmish.Pool.Spawn(Template, parent: skirmish.Canvas) is not { } number)
            return;

        var seen = camera.WorldToScreen(place);
        var label = number.Find<Label>()!;
        label.Text = damage.ToString(CultureInfo.InvariantCulture);
        label.FontSize = damage < 100 ? 18 : 24;
        label.Color = damage < 100 ? Color.White : Color.Of(0xFFF2A0);
        number._skirmish = skirmish;
        number._age = 0;
        number._start = skirmish.Canvas.Find<Canvas>()!.ToCanvas(new Vector2(seen.X, seen.Y)) + new Vector2(Chance.Range(-34f, 34f), 12);
        number.Move();
    }

    protected override void OnFrame()
    {
        _age += Time.Delta;
        Move();
        if (_age >= SECONDS)
            _skirmish.Pool.Despawn(this);
    }

    private void Move()
    {
        float left = Math.Max(0, 1 - _age / SECONDS);
        Object.Rectangle.AnchoredPosition = _start + new Vector2(0, RISE * (1 - left * left * left));
        var label = Find<Label>()!;
        label.Color = label.Color.WithAlpha(Math.Min(1, left * 3));
    }
}

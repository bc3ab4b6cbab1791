using Engine.Drawing;
using Engine.Ui;

namespace Tesk.SequenceActions.Actions;

/// <summary>Brings something on the canvas to another colour, and hides it then when that is wanted.</summary>
public sealed class GraphicColorSequenceAction(Graphic graphic, Color targetColor, float duration, bool disableOnComplete = false)
    : AProgressSequenceAction(duration)
{
    private Color _startingColor;

    protected override void ReadStart() => _startingColor = graphic.Color;

    protected override void Show(float progress) => graphic.Color = Color.Lerp(_startingColor, targetColor, progress);

    protected override void ShowEnd()
    {
        graphic.Color = targetColor;
        if (disableOnComplete)
            graphic.Enabled = false;
    }
}

using System.Numerics;
using Engine.Input;
using Engine.Objects;
using Engine.Signals;
using Engine.Ui;

namespace Tesk.Tutorials;

/// <summary>Keeps the finger off the whole screen but for one object.</summary>
public sealed class TutorialTouchBlocker : ClickArea, IPointerClick
{
    public Signal Tapped { get; } = new();

    public SceneObject? Gap { get; set; }

    public override bool CatchesAt(Vector2 localPoint) => !Gap.Exists() || !Gap.GetRectWithin(Rectangle).Contains(localPoint);

    public void OnPointerClick(PointerEvent gesture) => Tapped.Dispatch();
}

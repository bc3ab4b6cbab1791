using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;

namespace Tesk.Tutorials;

/// <summary>Finds where the tutorial's canvas has to point, be it at a button or at a thing in the world.</summary>
public static class TutorialUtils
{
    /// <summary>What an object of the world takes up, in canvas units.</summary>
    private static readonly Vector2 WorldObjectSize = new(110);

    /// <summary>Where an object of any canvas or of the world is seen, in the units of an element from its pivot.</summary>
    public static Rect GetRectWithin(this SceneObject target, RectTransform element)
    {
        var canvas = element.Object.FindAbove<Canvas>()!;
        if (target.Transform is RectTransform own && target.FindAbove<Canvas>() is { } ownCanvas)
        {
            var area = ownCanvas.ToScreen(own);
            return Rect.Between(canvas.ToLocal(area.Min, element), canvas.ToLocal(area.Max, element));
        }

        var seen = Camera.Main?.WorldToScreen(target.Transform.Position) ?? Vector3.Zero;
        var center = canvas.ToLocal(new Vector2(seen.X, seen.Y), element);
        return Rect.Between(center - WorldObjectSize / 2, center + WorldObjectSize / 2);
    }
}

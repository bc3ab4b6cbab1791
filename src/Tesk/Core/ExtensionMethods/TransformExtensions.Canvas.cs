using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;

namespace Tesk.Core.ExtensionMethods;

public static partial class TransformExtensions
{
    /// <summary>The place in the units of the nearest active canvas above; zero without one.</summary>
    public static Vector3 GetCanvasPosition(this Transform transform) =>
        transform.Object.FindAbove<Canvas>()?.Transform.ToLocal(transform.Position) ?? Vector3.Zero;

    /// <summary>The camera that sees the canvas above. Canvases that lie over the whole window have none.</summary>
    public static bool TryGetCanvasCamera(this RectTransform? rectangle, [NotNullWhen(true)] out Camera? camera)
    {
        camera = rectangle?.Object.FindAbove<Canvas>()?.Viewer;
        return camera is not null;
    }
}

using System.Numerics;
using Engine.Drawing;

namespace Tesk.Core.ExtensionMethods;

/// <summary>Brings points that lie outside of a rectangle back to its edge.</summary>
public static class RectExtensions
{
    /// <summary>The nearest point of the rectangle.</summary>
    public static Vector2 Clamp(this Rect rect, Vector2 point) => Vector2.Clamp(point, rect.Min, rect.Max);
}

using System.Numerics;
using Tesk.Utils.Helpers;

namespace Entities.Utils;

/// <summary>Angles in degrees, however often they go round.</summary>
public static class AngleUtils
{
    /// <summary>1 when the first angle is ahead by up to half a turn, -1 when it is behind, 0 when both are the same.</summary>
    public static int Compare(float angle1, float angle2)
    {
        float ahead = MathHelper.PositiveModulo(MathHelper.PositiveModulo(angle1, 360) - MathHelper.PositiveModulo(angle2, 360), 360);
        return MathF.Sign(ahead > 180 ? ahead - 360 : ahead);
    }

    public static Vector2 GetVectorFromAngle(float angle)
    {
        var (sine, cosine) = MathF.SinCos(float.DegreesToRadians(angle));
        return new Vector2(cosine, sine);
    }

    public static Vector3 GetVectorFromAngle3D_XY(float angle) => new(GetVectorFromAngle(angle), 0);

    public static Vector3 GetVectorFromAngle3D_XZ(float angle)
    {
        var way = GetVectorFromAngle(angle);
        return new Vector3(way.X, 0, way.Y);
    }
}

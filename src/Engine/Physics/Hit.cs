using System.Numerics;

namespace Engine.Physics;

/// <summary>What a cast met first.</summary>
/// <param name="Point">Where on the collider.</param>
/// <param name="Distance">How far the ray or sphere had come.</param>
public readonly record struct Hit(Collider Collider, Vector3 Point, float Distance);

using System.Numerics;
using Engine.Objects;

namespace Entities.View;

/// <summary>Is not turned with what it lies on.</summary>
public sealed class StaysUpright : Component
{
    protected override void OnActivate() => Transform.Rotation = Quaternion.Identity;
}

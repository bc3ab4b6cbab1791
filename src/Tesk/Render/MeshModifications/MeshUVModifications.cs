using System.Numerics;

namespace Tesk.Render.MeshModifications;

/// <summary>Scales and moves the texture.</summary>
public sealed class MeshUVModification(Vector2 uvScale, Vector2 uvOffset) : AMeshModification
{
    protected override Vector2 Change(Vector2 uv, bool isMerging) => uv * uvScale + uvOffset;
}

/// <summary>Scales the texture and leaves it to the shader to move it.</summary>
public sealed class MeshUVScaleModification(Vector2 uvScale, Vector2 uvOffset) : AMeshModification
{
    protected override Vector2? Constant => uvOffset;

    protected override Vector2 Change(Vector2 uv, bool isMerging) => uv * uvScale;
}

/// <summary>Scales and moves the texture, and tells where the mesh stands.</summary>
public sealed class MeshUV1AndUV2Modification(Vector2 uvScale, Vector2 uvOffset) : AMeshModification
{
    /// <summary>A merged mesh is moved in any case.</summary>
    public bool ApplyOffset { get; set; } = true;

    protected override bool WritesPivot => true;

    protected override Vector2 Change(Vector2 uv, bool isMerging) => ApplyOffset || isMerging ? uv * uvScale + uvOffset : uv * uvScale;
}

/// <summary>Tells where the mesh stands.</summary>
public sealed class MeshUV2Modification : AMeshModification
{
    protected override bool WritesPivot => true;

    protected override Vector2 Change(Vector2 uv, bool isMerging) => uv;
}

/// <summary>Scales the texture, tells where the mesh stands, and leaves it to the shader to move the texture.</summary>
public sealed class MeshUV123Modification(Vector2 uvScale, Vector2 uvOffset, float yOffset) : AMeshModification
{
    protected override bool WritesPivot => true;

    protected override Vector2? Constant => uvOffset with { Y = yOffset };

    public MeshUV123Modification CopyWithYOffset(float y) => new(uvScale, uvOffset, y);

    protected override Vector2 Change(Vector2 uv, bool isMerging) => uv * uvScale;
}

using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Entities.Artwork;
using Entities.Level.Attributes;

namespace Entities.Level.Towers.View;

/// <summary>Pictures of towers for cards and windows.</summary>
public static class TowerPictures
{
    private const float HEAD_HEIGHT = .36f;

    /// <summary>Null for a tower without a model.</summary>
    public static Texture? Of(TowerInstance tower)
    {
        if (tower.GetTemplate() is not { } template)
            return null;

        var prototype = template.Prototype;
        var center = prototype.VisualCenter?.LocalPosition ?? Vector3.Zero;
        float reach = .86f + .5f * center.Length();
        return ModelPicture.Of(tower.GetVisualID(), stage => CopyMeshes(prototype.Object, stage), center + new Vector3(0, HEAD_HEIGHT, 0), reach, pitch: 36, yaw: -29).Texture;
    }

    /// <summary>Without weapons, colliders and whatever else lives on a tower.</summary>
    private static void CopyMeshes(SceneObject source, SceneObject copy)
    {
        foreach (var renderer in source.Components.OfType<MeshRenderer>())
            copy.Add(new MeshRenderer(renderer.Mesh!));

        foreach (var child in source.Children.Where(static child => child.ActiveSelf))
        {
            var part = new SceneObject(child.Name, copy);
            part.Transform.LocalPosition = child.Transform.LocalPosition;
            part.Transform.LocalRotation = child.Transform.LocalRotation;
            part.Transform.LocalScale = child.Transform.LocalScale;
            CopyMeshes(child, part);
        }
    }
}

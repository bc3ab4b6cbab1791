using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui;
using Entities.Artwork;

namespace Entities.Economy;

/// <summary>A still picture of a chest.</summary>
public sealed class ChestPicture : Component
{
    private (ChestLook, bool)? _shown;

    public static Texture Of(ChestLook look, bool isOpen) => ModelPicture.Of($"chest-{look}-{isOpen}", stage =>
    {
        stage.Add(new MeshRenderer(Models.Chest(look)));
        var lid = new SceneObject("Lid", stage);
        lid.Add(new MeshRenderer(Models.ChestLid(look)));
        lid.Transform.LocalPosition = Models.ChestHinge;
        if (isOpen)
            lid.Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, 1.1f);
    }, new Vector3(0, .72f, 0), reach: .95f, pitch: 26, yaw: -24).Texture;

    public void Show(ChestLook look, bool isOpen)
    {
        if (_shown == (look, isOpen))
            return;

        _shown = (look, isOpen);
        var image = Object.FindOrAdd<RawImage>();
        image.CatchesPointer = false;
        image.Source = Of(look, isOpen);
    }
}

using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Entities.Artwork;

namespace Entities.Profile.Avatar;

/// <summary>One of the game's own models, as it stands for the picture of an avatar.</summary>
public sealed class AvatarModel : Component
{
    public static readonly IReadOnlyList<Template<AvatarModel>> All =
    [
        new("Avatars/Ship", static () => Pose(Figures.FlyingShip(), new Vector3(0, 0, -.15f), reach: 2.35f, pitch: 66, yaw: 0)),
        .. TowerLook.All.Select(static look => new Template<AvatarModel>("Avatars/" + look.Name, () =>
            Pose(Figures.Tower(look, TowerLook.TIERS), look.HeadPlace + new Vector3(0, .34f, 0), look.Cells.Count == 1 ? .8f : 1.08f, pitch: 36, yaw: -29))),
        new("Avatars/Overlord", static () => Pose(Figures.Enemy(EnemyLook.Overlord), Vector3.Zero, reach: 1.5f, pitch: 48, yaw: 180)),
    ];

    public required Vector3 _Middle;
    public required float _Reach;
    public required float _Pitch;
    public required float _Yaw;

    public static Texture PictureOf(ITemplate template)
    {
        const float OUTLINE_PIXELS = 3.6f;
        var pose = template.Prototype.Find<AvatarModel>() ?? throw new ArgumentException($"'{template.Name}' is no model of an avatar.", nameof(template));
        return ModelPicture.Of(template.Name, stage => template.Create(stage), pose._Middle, pose._Reach, pose._Pitch, pose._Yaw, outline: OUTLINE_PIXELS).Texture;
    }

    private static AvatarModel Pose(SceneObject figure, Vector3 middle, float reach, float pitch, float yaw) =>
        figure.Add(new AvatarModel { _Middle = middle, _Reach = reach, _Pitch = pitch, _Yaw = yaw });
}

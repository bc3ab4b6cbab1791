using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Physics;
using Engine.Tweening;
using Entities.Artwork;
using Entities.Artwork.Effects;
using Entities.Level.Attachments;
using Entities.Level.Attributes;
using Entities.Level.Towers;
using Tesk.Core.ExtensionMethods;

namespace Entities.Level.Battlefield;

/// <summary>All towers as scene objects, one for each look and tier.</summary>
public static class TowerTemplates
{
    public static readonly IReadOnlyList<Template<TowerController>> All =
        [.. TowerLook.All.SelectMany(look => Enumerable.Range(1, TowerLook.TIERS).Select(tier => Create(look, tier)))];

    private static Template<TowerController> Create(TowerLook look, int tier) => new($"Towers/{look.Name}-{tier}", () => Build(look, tier));

    private static TowerController Build(TowerLook look, int tier)
    {
        var tower = Figures.Tower(look, tier);
        tower.SetLayer(LevelLayers.BOARD, includeChildren: true);
        var head = tower.FindByPath(Figures.HEAD)!;
        var center = new SceneObject("VisualCenter", tower);
        center.Transform.LocalPosition = look.HeadPlace;
        AddHold(tower, look);
        return tower.Add(new TowerController
        {
            _VisualCenter = center.Transform,
            _MaterialController = tower.Add(new TowerMaterialController { _TweenDuration = .15f, _TweenEase = Ease.OutQuad }),
            _Attachment = CreateAttachment(look, head),
        });
    }

    /// <summary>Where a finger takes the tower: the head and every pad.</summary>
    private static void AddHold(SceneObject tower, TowerLook look)
    {
        var drag = tower.Add<TowerDragController>();
        var hold = new SceneObject("Hold", tower) { Layer = LevelLayers.TOUCH };
        hold.Add(new SphereCollider { Center = look.HeadPlace + new Vector3(0, .35f, 0), Radius = .5f });
        foreach (var (columns, rows) in look.Cells)
            hold.Add(new SphereCollider { Center = Hexes.Offset(columns, rows), Radius = .48f });

        hold.Add(new TowerModelDragProvider { _TowerDragController = drag });
    }

    private static AAttachmentController? CreateAttachment(TowerLook look, SceneObject head)
    {
        var muzzles = look.Muzzles.Select(place => AddMuzzle(head, place)).ToArray();
        if (look == TowerLook.PrismLaser)
        {
            return head.Add(new TrackingLaserWeaponController
            {
                _FireOrigin = muzzles[0],
                _RotationTransform = muzzles[0],
                _LaserBeamControllers = [.. Enumerable.Range(0, TowerLook.TIERS).Select(_ => BeamTemplates.Add(head, new Beam(), "SFX_BeamPrism"))],
            });
        }

        if (look == TowerLook.ArcSweeper)
        {
            return head.Add(new DirectionalLaserWeaponController
            {
                _FireOrigin = muzzles[0],
                _RotationTransform = head.Transform,
                _LaserBeamControllers = [BeamTemplates.Add(head, new Beam { Color = Color.Of(0xFF7AE0), DeepColor = Color.Of(0xC020A0) }, "SFX_BeamSweep")],
            });
        }

        if (look == TowerLook.RepairNode)
            return head.Add(new HealAttachmentController { _ActivationParticle = EffectTemplates.RepairGlints, _ActivationParticlePosition = muzzles[0] });

        if (look == TowerLook.ShieldDome)
            return head.Add(new ShieldAttachmentController { _ActivationParticle = EffectTemplates.ShieldFlare, _ActivationParticlePosition = muzzles[0] });

        if (look == TowerLook.CoinPress)
            return head.Add(new CoinGainAttachmentController());

        if (look == TowerLook.ChargeCell)
            return head.Add(new BoostAbilityRefillAttachmentController());

        return look.IsTurning
            ? head.Add(new RangedWeaponController { _ShootOriginList = muzzles, _MuzzleFlashTemplate = EffectTemplates.MuzzleFlash })
            : null;
    }

    private static Transform AddMuzzle(SceneObject head, Vector3 place)
    {
        var muzzle = new SceneObject("Muzzle", head);
        muzzle.Transform.LocalPosition = place;
        return muzzle.Transform;
    }
}

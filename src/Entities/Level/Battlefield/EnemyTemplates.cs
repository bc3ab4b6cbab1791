using System.Numerics;
using Engine.Assets;
using Engine.Objects;
using Engine.Physics;
using Entities.Artwork;
using Entities.Artwork.Effects;
using Entities.Level.Brains;
using Entities.Level.Units;
using Entities.Level.Units.Effects;
using Entities.Level.Units.Enemies;
using Tesk.StateControls.Toggles;

namespace Entities.Level.Battlefield;

/// <summary>The bodies of the enemies, one for each look. What an enemy can take and deal, how it moves and what else it does is data.</summary>
public static class EnemyTemplates
{
    private const float TILT_DEGREES = -12.5f;

    public static readonly IReadOnlyList<Template<EnemyController>> All =
        [.. EnemyLook.All.Select(static look => new Template<EnemyController>($"Enemies/{look.Name}", () => Build(look)))];

    private static EnemyController Build(EnemyLook look)
    {
        float radius = look.Radius;
        var enemy = new SceneObject(look.Name) { Layer = LevelLayers.ENEMY };
        enemy.Add<Body>();
        enemy.Add(new SphereCollider { Radius = radius });
        var visual = new SceneObject("Visual", enemy);
        var model = Figures.Enemy(look);
        model.SetParent(visual, keepWorldPlace: false);
        model.Transform.LocalRotation = new Vector3(TILT_DEGREES, 0, 0).ToRotation();

        var controller = new EnemyController
        {
            _VisualParent = visual.Transform,
            _FrontPosition = Place("Front", new Vector3(0, 0, radius)),
            _HealthBarPosition = Place("HealthBar", new Vector3(0, .45f, -radius - .25f)),
            _Brain = enemy.Add(new BrainController()),
            _EffectsController = enemy.Add(new EffectsController
            {
                _EffectVisuals = [AddEffect("burn", LastingEffects.Flames(radius)), AddEffect("freeze", LastingEffects.Frost(radius))],
            }),
        };
        enemy.Add(controller);
        enemy.Add<DamageFlashEffect>();
        return controller;

        EffectsVisualEntry AddEffect(string type, SceneObject effect)
        {
            effect.SetParent(enemy, keepWorldPlace: false);
            effect.SetActive(false);
            return new EffectsVisualEntry
            {
                _EffectType = Assets.Load<AEffectTypeDefinition>($"status-effects/{type}"),
                _EffectActiveToggle = enemy.Add(new ToggleOnOffObject { OnObject = effect }),
            };
        }

        Transform Place(string name, Vector3 position)
        {
            var place = new SceneObject(name, enemy);
            place.Transform.LocalPosition = position;
            return place.Transform;
        }
    }
}

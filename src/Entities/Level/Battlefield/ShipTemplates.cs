using System.Numerics;
using Engine.Objects;
using Entities.Artwork;
using Entities.Artwork.Effects;
using Entities.Level.Units.Player;

namespace Entities.Level.Battlefield;

/// <summary>The ships that heroes fly.</summary>
public static class ShipTemplates
{
    public static readonly Template<PlayerShipController> Vanguard = new("Ships/Vanguard", static () => AddControls(Figures.Ship()));

    /// <summary>Lets others switch the look of its flight.</summary>
    public static PlayerShipController AddControls(SceneObject ship)
    {
        var stars = new SceneObject("Stars", ship);
        stars.Transform.LocalPosition = new Vector3(0, -3, 17);
        stars.Transform.LocalRotation = new Vector3(0, 180, 0).ToRotation();
        var controller = ship.Add(new PlayerShipController());
        controller._WarpToggle = ship.Add(new ShipWarp
        {
            _Ship = controller,
            _Engines = [.. ship.Children.Where(static part => part.Name == Figures.ENGINE).Select(static engine => engine.Transform)],
            _Stars = stars.Add(LastingEffects.PassingStars()),
        });
        return controller;
    }
}

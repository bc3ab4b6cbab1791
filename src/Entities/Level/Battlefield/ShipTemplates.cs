using Engine.Objects;
using Entities.Artwork;
using Entities.Level.Units.Player;

namespace Entities.Level.Battlefield;

/// <summary>The ships that heroes fly.</summary>
public static class ShipTemplates
{
    public static readonly Template<PlayerShipController> Vanguard = new("Ships/Vanguard", static () => Figures.Ship().Add(new PlayerShipController()));
}

using System.Numerics;
using Engine.Drawing;
using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using Entities.Level.LevelContext;
using Entities.View.Shell;
using Entities.WorldProgress;

namespace Entities.Home.Stages;

/// <summary>Places the planet and the ship at home, as large as they fit between the stage's name and its chests.</summary>
/// <param name="Planet">The centre of the planet in screen pixels. The same goes for the ship.</param>
/// <param name="Unit">Pixels per canvas unit, or fewer if there isn't enough room.</param>
public readonly record struct StageLayout(Vector2 Planet, Vector2 Ship, float Unit)
{
    /// <summary>From the top of the planet to the ship's engine flames.</summary>
    private const float HEIGHT = 400;

    private const float PLANET_RADIUS = 126;
    private const float SHIP_SIZE = 50;

    public static StageLayout CreateForScreen()
    {
        float unit = Canvas.ScreenScale;
        float bottom = (BannerInset.BannerHeight + HomeScreen.FOOTER_HEIGHT) * unit;
        float top = Screen.Height - HomeScreen.HEADER_HEIGHT * unit;
        var center = new Vector2(Screen.Width, bottom + top) / 2;
        unit = Math.Min(unit, (top - bottom) / HEIGHT);
        return new StageLayout(center + new Vector2(0, 69 * unit), center - new Vector2(0, 104 * unit), unit);
    }

    /// <param name="offset">In pixels, for the planet of another stage.</param>
    public Planet CreatePlanet(WorldManager world, int stageIndex, Vector2 offset = default, float size = 1, float brightness = 1) =>
        world.CreatePlanet(stageIndex, (Planet + offset) / Screen.Size, size * PLANET_RADIUS * Unit / Screen.Height, brightness);

    public Planet? CreatePlanet(ALevelContext destination) => destination.GetPlanet(Planet / Screen.Size, PLANET_RADIUS * Unit / Screen.Height, brightness: 1);

    public void PositionShip(Transform ship, Camera camera)
    {
        camera.ScreenToRay(Ship).TryHitPlane(Vector3.Zero, Vector3.UnitY, out var point);
        float pixels = camera.WorldToScreen(point + Vector3.UnitX).X - Ship.X;
        (ship.LocalPosition, ship.LocalScale) = (point, new Vector3(SHIP_SIZE * Unit / pixels));
    }
}

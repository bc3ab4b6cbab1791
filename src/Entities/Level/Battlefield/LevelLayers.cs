using Engine.Input;
using Engine.Physics;

namespace Entities.Level.Battlefield;

/// <summary>The layers of the battlefield, as content/layers names them, and which of them meet.</summary>
public static class LevelLayers
{
    public const int PLAYER = 8;
    public const int ENEMY = 9;
    public const int ENVIRONMENT = 10;
    public const int BOARD = 11;

    /// <summary>Those of the towers. They never touch the ship from which they come.</summary>
    public const int SHOT = 12;

    /// <summary>What watches for shots; nothing hits it.</summary>
    public const int DETECTOR = 13;

    /// <summary>What the finger takes hold of.</summary>
    public const int TOUCH = 14;

    /// <summary>Those at the ship. They never touch the crowd through which they fly.</summary>
    public const int ENEMY_SHOT = 15;

    private const int LAYER_COUNT = 32;

    private static readonly (int, int)[] Meeting =
    [
        (SHOT, ENEMY), (SHOT, DETECTOR), (SHOT, ENVIRONMENT), (ENEMY_SHOT, PLAYER), (ENEMY_SHOT, ENVIRONMENT), (ENEMY, PLAYER),
    ];

    public static void SetUpContacts()
    {
        for (int layer = PLAYER; layer <= ENEMY_SHOT; layer++)
        {
            for (int other = 0; other < LAYER_COUNT; other++)
                PhysicsWorld.SetTouching(layer, other, false);
        }

        foreach (var (layer, other) in Meeting)
            PhysicsWorld.SetTouching(layer, other, true);

        // Shield, shots and enemies do not keep the finger from a tower behind them.
        HitTest.WorldLayers = 1 << TOUCH;
    }
}

using System.Numerics;
using Engine.Objects;
using Engine.Ui;
using Entities.View.Shell;
using Tesk.Core.GlobalManager;

namespace Entities.Level.Hud;

internal static class WorldUIExtensions
{
    /// <summary>Puts a piece of the canvas where a thing of the world is to be seen.</summary>
    public static void MoveOver(this RectTransform piece, Transform thing, Canvas? canvas)
    {
        if (AGame.Service<LevelPositionTranslator>() is not { } level || canvas is null)
            return;

        var screen = level.WorldToScreen(thing.Position);
        piece.LocalPosition = new Vector3(canvas.ToLocal(new Vector2(screen.X, screen.Y), (RectTransform)piece.Parent!), 0);
    }
}

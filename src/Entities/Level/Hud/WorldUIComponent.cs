using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Signals;
using Engine.Ui;
using Entities.Pooling;
using Entities.View;
using Entities.View.Shell;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;

namespace Entities.Level.Hud;

/// <summary>A sign on the canvas that stays over a thing of the battlefield.</summary>
public class WorldUIComponent : Component, IPooledObject
{
    private Transform? _transformToFollow;
    private Canvas? _canvas;

    /// <summary>Asks its owner to take it back.</summary>
    public Signal ShouldDespawnSignal { get; } = new();

    public void OnSpawned() => ShouldDespawnSignal.RemoveAllListeners();

    public void OnDespawned() => ShouldDespawnSignal.RemoveAllListeners();

    public void Initialize(Transform transformToFollow, float scale)
    {
        _transformToFollow = transformToFollow;
        _canvas = Object.FindAbove<Canvas>();
        Transform.LocalScale = new Vector3(scale);
        Follow();
    }

    public void Despawn() => ShouldDespawnSignal.Dispatch();

    protected override void OnLateFrame() => Follow();

    private void Follow()
    {
        if (_transformToFollow.Exists())
            Object.Rectangle.MoveOver(_transformToFollow, _canvas);
        else
            Debug.LogError($"No transform to follow set for {nameof(WorldUIComponent)}");
    }
}

/// <summary>What it costs to open a cell of the board.</summary>
public sealed class CellUnlockCostDisplay : WorldUIComponent
{
    public PriceTag _Price = null!;

    public void SetUnlockCurrency(ICurrencyAmount amount) => _Price.Amount.Text = amount.GetFormattedValue();
}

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

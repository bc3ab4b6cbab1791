using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Signals;
using Engine.Ui;
using Entities.Level.Units;
using Entities.Level.Units.Enemies;
using Entities.Pooling;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager;

namespace Entities.Level.Hud;

/// <summary>Puts bars and labels on the canvas over things of the battlefield.</summary>
public sealed class WorldUIController : AService<WorldUIController>
{
    public Template<WorldUIHealthBarDisplay> _HealthBarDisplayTemplate = null!;
    public Template<WorldUIHealthBarDisplay> _HealthBarDisplayEliteTemplate = null!;
    public Template<WorldUIHealthBarDisplay> _HealthBarDisplayBossTemplate = null!;
    public Template<CellUnlockCostDisplay> _CellUnlockCostDisplayTemplate = null!;
    public SpawnPool _Pools = null!;

    public void ShowHpDisplay(IUnit? unit, Transform transformToFollow, float scale, EnemySpawnRank rank)
    {
        if (unit is null)
            return;

        var template = rank switch
        {
            EnemySpawnRank.Boss => _HealthBarDisplayBossTemplate,
            EnemySpawnRank.Elite => _HealthBarDisplayEliteTemplate,
            _ => _HealthBarDisplayTemplate,
        };
        if (_Pools.Spawn(template, parent: Object) is not { } bar)
            return;

        bar.Initialize(unit);
        bar.SetTransformToFollow(transformToFollow, scale);
        bar.DestroySignal.AddListener(() => _Pools.Despawn(bar));
    }

    public CellUnlockCostDisplay? GetCellUnlockDisplay(Transform transformToFollow, float scale) =>
        GetWorldUIComponent(_CellUnlockCostDisplayTemplate, transformToFollow, scale);

    /// <summary>A sign that stays with a thing until it is asked to go.</summary>
    public T? GetWorldUIComponent<T>(Template<T> template, Transform transformToFollow, float scale) where T : WorldUIComponent
    {
        if (_Pools.Spawn(template, parent: Object) is not { } sign)
            return null;

        sign.Initialize(transformToFollow, scale);
        sign.ShouldDespawnSignal.AddListener(() => _Pools.Despawn(sign));
        return sign;
    }
}

/// <summary>A health bar that follows its unit and shows from the first hit on.</summary>
public sealed class WorldUIHealthBarDisplay : BaseHealthBarDisplay, IPooledObject
{
    public CanvasGroup _CanvasGroup = null!;
    public bool _AlwaysVisible;

    private Transform? _transformToFollow;
    private Canvas? _canvas;

    public Signal DestroySignal { get; } = new();

    public bool IsDespawned { get; private set; }

    public void OnSpawned() => IsDespawned = false;

    public void OnDespawned()
    {
        IsDespawned = true;
        DestroySignal.RemoveAllListeners();
        _target?.DiedSignal.RemoveListener(DestroySignal.Dispatch);
        Forget();
    }

    public override void Initialize(IUnit target)
    {
        base.Initialize(target);
        target.DiedSignal.AddListener(DestroySignal.Dispatch);
        _canvas = Object.FindAbove<Canvas>();
    }

    public void SetTransformToFollow(Transform transform, float scale)
    {
        _transformToFollow = transform;
        Transform.LocalScale = new Vector3(scale);
        Follow();
    }

    public override void UpdateHealth(bool animate)
    {
        base.UpdateHealth(animate);
        bool isWhole = _target is { } target && target.CurrentHealth.Approximately(target.MaxHealth);
        _CanvasGroup.Alpha = isWhole && !_AlwaysVisible ? 0 : 1;
    }

    protected override void OnLateFrame()
    {
        if (_transformToFollow.Exists())
            Follow();
        else if (!IsDespawned)
            DestroySignal.Dispatch();
    }

    private void Follow() => Object.Rectangle.MoveOver(_transformToFollow!, _canvas);
}

using System.Globalization;
using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Engine.Tweening;
using Entities.Audio;
using Entities.Level.Attachments;
using Entities.Level.Attributes;
using Entities.Level.Board;
using Entities.Level.Towers;
using Tesk.Core.GlobalManager;
using Tesk.View;

namespace Entities.Level.Hud;

public enum AttributeDisplayState
{
    Normal = 0,
    PositiveChange = 1,
    NegativeChange = 2,
    Merge = 3,
}

/// <summary>One total of the board, and what the dragged tower would change of it.</summary>
public sealed class AttributeDisplayController : Component
{
    private const float SECONDS = .5f;

    public Label _CurrentValue = null!;
    public Label _ValueChange = null!;
    public string _Unit = "";

    /// <summary>For a gain, a loss and no change.</summary>
    public string _ChangeFormat = "+#,0.#;-#,0.#;+0";

    private float _currentFloatValue;

    public AttributeDisplayState State { get; private set; }

    public float CurrentFloatValue
    {
        get => _currentFloatValue;
        set
        {
            _currentFloatValue = value;
            _CurrentValue.Text = string.Create(CultureInfo.InvariantCulture, $"{value:#,0.#}{_Unit}");
        }
    }

    public void SetValue(float current)
    {
        State = AttributeDisplayState.Normal;
        _ValueChange.Text = "";
        MoveTo(current);
    }

    /// <param name="isMerge">The change comes from a merge, which is worth more than the numbers say.</param>
    public void SetValue(float current, float change, bool isMerge)
    {
        State = isMerge ? AttributeDisplayState.Merge
            : change > 0 ? AttributeDisplayState.PositiveChange
            : change < 0 ? AttributeDisplayState.NegativeChange
            : AttributeDisplayState.Normal;
        _ValueChange.Text = change.ToString(_ChangeFormat, CultureInfo.InvariantCulture);
        _ValueChange.Color = State switch
        {
            AttributeDisplayState.Merge => Palette.Color("gold"),
            AttributeDisplayState.NegativeChange => Palette.Color("loss"),
            _ => Palette.Color("gain"),
        };
        MoveTo(current);
    }

    protected override void OnDispose() => Tweens.Kill(this);

    private void MoveTo(float value)
    {
        Tweens.Kill(this);
        Tweens.To(() => CurrentFloatValue, shown => CurrentFloatValue = shown, value, SECONDS).SetEase(Ease.OutCubic).SetTarget(this);
    }
}

/// <summary>What all towers on the board are worth together.</summary>
public sealed class AttributesDisplayController : AViewBehaviour
{
    public AttributeDisplayController _TotalItemPower = null!;
    public AttributeDisplayController _TotalHealthPerSecond = null!;
    public AttributeDisplayController _TotalArmorPerSecond = null!;
    public LevelSceneHandler _LevelSceneHandler = null!;

    private PlayerVariables? _variables;

    protected override void OnShow()
    {
        _LevelSceneHandler.DragInteractionHandler.DragDataChangedSignal.AddListener(Refresh);
        _LevelSceneHandler.GridController.CellContentChanged.AddListener(Refresh);
        _variables = AGame.Service<LevelManager>()?.PlayerVariables;
        _variables?.PowerMultiplier.OnChange += OnPowerChanged;
        Refresh();
    }

    protected override void OnHide()
    {
        _LevelSceneHandler.DragInteractionHandler.OrNull()?.DragDataChangedSignal.RemoveListener(Refresh);
        _LevelSceneHandler.GridController.OrNull()?.CellContentChanged.RemoveListener(Refresh);
        _variables?.PowerMultiplier.OnChange -= OnPowerChanged;
    }

    private void OnPowerChanged(float power, float previous) => Refresh();

    private void Refresh()
    {
        var towers = _LevelSceneHandler.GridController.CurrentTowers;
        Show(_TotalItemPower, towers, ItemPower, _variables?.PowerMultiplier.Value ?? 1);
        Show(_TotalHealthPerSecond, towers, HealingPerSecond);
        Show(_TotalArmorPerSecond, towers, ShieldPerSecond);
    }

    private void Show(AttributeDisplayController display, IReadOnlyList<TowerController> towers, Func<TowerController, float> measure, float multiplier = 1)
    {
        float total = towers.Sum(measure) * multiplier;
        if (_LevelSceneHandler.DragInteractionHandler.CurrentDragData is not { State: DragState.InProgress } drag)
        {
            display.SetValue(total);
            return;
        }

        float own = measure(drag.TowerController);
        float lost = drag.OverlappingTowers.Sum(measure);
        display.SetValue(total, drag.CanBePlaced ? own - lost : 0, drag.ResultsInMerge && (own != 0 || lost != 0));
    }

    private static float ItemPower(TowerController tower) => tower.TowerInstance!.Definition.GetItemPower(tower.TowerInstance.Tier);

    private static float HealingPerSecond(TowerController tower) =>
        tower.Attachment?.BaseConfig is HealAttachmentConfig { Cooldown: > 0 } config ? config.Heal / config.Cooldown : 0;

    private static float ShieldPerSecond(TowerController tower) =>
        tower.Attachment?.BaseConfig is ShieldAttachmentConfig { Cooldown: > 0 } config ? config.ShieldGain / config.Cooldown : 0;
}

/// <summary>Lets the player see that all towers have become stronger.</summary>
public sealed class MainUIAnimationController : Component
{
    public float _DamageBoostAnimationDelay = .5f;
    public float _DamageBoostAnimationTextUpdateDelay = .2f;
    public Transform _ItemPower = null!;

    public float DamageBoostAnimationDelay => _DamageBoostAnimationDelay;

    public float DamageBoostAnimationTextUpdateDelay => _DamageBoostAnimationTextUpdateDelay;

    public void PlayDamageBoost()
    {
        Sfx.Play("SFX_Upgrade");
        Tweens.Kill(this, complete: true);
        Tweens.Punch(() => _ItemPower.LocalScale, scale => _ItemPower.LocalScale = scale, new Vector3(.35f), .6f).SetTarget(this);
    }

    protected override void OnDispose() => Tweens.Kill(this);
}

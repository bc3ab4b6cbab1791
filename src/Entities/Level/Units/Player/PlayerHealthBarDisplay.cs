using System.Globalization;
using Engine.Objects;
using Engine.Text;
using Engine.Tweening;
using Engine.Ui;
using Engine.Ui.Controls;

namespace Entities.Level.Units.Player;

/// <summary>The ship's two bars: hull and shield.</summary>
public sealed class PlayerHealthBarDisplay : BaseHealthBarDisplay
{
    public Slider? _ShieldBar;
    public Label? _ShieldText;

    private PlayerController? _player;

    public override void Initialize(IUnit target)
    {
        base.Initialize(target);
        _player?.ShieldChangedSignal.RemoveListener(OnShieldChanged);
        _player = (PlayerController)target;
        _player.ShieldChangedSignal.AddListener(OnShieldChanged);
        UpdateShield(_player.Shield, animate: false);
    }

    public override void UpdateHealth(bool animate)
    {
        base.UpdateHealth(animate);
        if (_target is { } ship)
            _HealthText?.Text = string.Create(CultureInfo.InvariantCulture, $"{MathF.Floor(ship.CurrentHealth):N0} / {MathF.Floor(ship.MaxHealth):N0}");
    }

    public void UpdateShield(float amount, bool animate)
    {
        Write(_ShieldText, amount);
        if (_ShieldBar is not null)
            Show(_ShieldBar, Share(amount, _player!.MaxShield), animate);
    }

    protected override void OnDispose()
    {
        base.OnDispose();
        _player?.ShieldChangedSignal.RemoveListener(OnShieldChanged);
    }

    private void OnShieldChanged(float previous, float current) => UpdateShield(current, animate: true);
}

/// <summary>Colours the edge of the screen when the hull or the shield is hit.</summary>
public sealed class ScreenFlashController : Component
{
    public CanvasGroup _DamageFlash = null!;
    public CanvasGroup _ShieldDamageFlash = null!;
    public float _FlashDuration = .4f;
    public Ease _FlashEase = Ease.OutQuad;
    public PlayerController? _PlayerController;

    public void PlayDamageFlashAnimation() => Flash(_DamageFlash);

    protected override void OnStart() => _DamageFlash.Alpha = _ShieldDamageFlash.Alpha = 0;

    protected override void OnActivate()
    {
        _PlayerController?.HealthChangedSignal.AddListener(OnHealthChanged);
        _PlayerController?.ShieldChangedSignal.AddListener(OnShieldChanged);
    }

    protected override void OnDeactivate()
    {
        _PlayerController?.HealthChangedSignal.RemoveListener(OnHealthChanged);
        _PlayerController?.ShieldChangedSignal.RemoveListener(OnShieldChanged);
    }

    private void OnHealthChanged(float previous, float current)
    {
        if (previous > current)
            Flash(_DamageFlash);
    }

    private void OnShieldChanged(float previous, float current)
    {
        if (previous > current)
            Flash(_ShieldDamageFlash);
    }

    private void Flash(CanvasGroup overlay)
    {
        Tweens.Kill(overlay);
        overlay.Alpha = 1;
        var fade = Tweens.To(() => overlay.Alpha, alpha => overlay.Alpha = alpha, 0, _FlashDuration).SetEase(_FlashEase).SetTarget(overlay);
        fade.IsUnscaled = true;
    }
}

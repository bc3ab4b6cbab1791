using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Tweening;
using Engine.Ui;
using Tesk.StateControls.Toggles;

namespace Entities.Level.Units.Player;

/// <summary>The look of a flight: the engines burn long and bright, and stars rush past the ship.</summary>
public sealed class ShipWarp : AToggleableBehaviour
{
    private const double SECONDS = .22;
    private const float BURNING = 1.9f;

    public required PlayerShipController _Ship;
    public required Transform[] _Engines;
    public required ParticleSystem _Stars;

    private bool _isOn;

    protected override void UpdateState(bool immediate)
    {
        if (_isOn == _state)
            return;

        _isOn = _state;
        Tweens.Kill(this);
        foreach (var engine in _Engines)
            engine.ScaleTo(new Vector3(_isOn ? BURNING : 1), SECONDS).SetEase(Ease.OutQuad).SetUnscaled().SetTarget(this);

        if (!_isOn)
        {
            _Stars.Stop();
            return;
        }

        _Stars.Play();
        _Ship.PlayShipWarpSound();
    }

    protected override void OnDispose() => Tweens.Kill(this);
}

using Engine.Objects;
using Entities.Level.Units.Player;
using Tesk.Core.GlobalManager;

namespace Entities.Audio;

/// <summary>Lets the player hear what happens to the ship without looking at it.</summary>
public sealed class ShipSounds : Component
{
    public required PlayerController _Ship;

    protected override void OnCreate()
    {
        _Ship.ShieldStateChanged.AddListener(OnShieldSwitched);
        _Ship.ShieldChangedSignal.AddListener(OnShieldChanged);
        _Ship.HealthChangedSignal.AddListener(OnHealthChanged);
    }

    private static void Play(string sound) => AGame.Service<SoundManager>()?.SoundEffectPlayer.PlaySound(sound);

    private void OnShieldSwitched(bool isUp)
    {
        if (!isUp)
            Play("SFX_ShieldBroken");
    }

    private void OnShieldChanged(float previous, float shield)
    {
        if (shield < previous && shield > 0)
            Play("SFX_ShieldHit");
    }

    private void OnHealthChanged(float previous, float health)
    {
        if (health < previous)
            Play("SFX_HullHit");
    }
}

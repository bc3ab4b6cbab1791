using System.Numerics;
using Engine.Frames;
using Entities.Level.Saving;
using Entities.Level.Towers;
using Entities.Level.Units;
using Entities.Level.Units.Player;

namespace Entities.Level.Attachments;

/// <summary>Keeps a beam on each of several targets.</summary>
public sealed class TrackingLaserWeaponController : ALaserWeaponController<TrackingLaserWeaponConfig>, IWeaponAttachmentWithRange
{
    private const float FIND_TARGET_INTERVAL = .1f;
    private const float ROTATION_ANIM_DURATION = .3f;

    private SubroutineData?[] _subroutineData = [];

    public float CurrentRelativeRange { get; private set; }

    public override void ResetCooldown()
    {
        foreach (var slot in _subroutineData)
        {
            if (slot is not null)
                slot.Cooldown = 0;
        }
    }

    public void OverrideRange(float relativeRange) => CurrentRelativeRange = relativeRange;

    public void ResetRange() => CurrentRelativeRange = Config!.WeaponRelativeRange;

    protected override void Initialize(TrackingLaserWeaponConfig config, TowerController? parentTower)
    {
        base.Initialize(config, parentTower);
        CurrentRelativeRange = config.WeaponRelativeRange;
        _subroutineData = new SubroutineData?[config.TargetCount];
    }

    protected override Task ShootingRoutine(CancellationToken cancellationToken) =>
        Task.WhenAll(Enumerable.Range(0, _subroutineData.Length).Select(slot => RunSlot(slot, cancellationToken)));

    private async Task RunSlot(int slotIndex, CancellationToken cancellationToken)
    {
        while (true)
        {
            ToggleLaserEnabled(false, slotIndex);
            var slot = _subroutineData[slotIndex] = new SubroutineData(Cooldown);
            while (slot.Target is not { IsAlive: true } || slot.Cooldown > 0)
            {
                if (slot.Target is not { IsAlive: true })
                    await TakeTarget(slot, cancellationToken);

                slot.Cooldown -= Time.PHYSICS_STEP;
                TurnTo(AngleTowards(slot.Target!.GetRandomTargetPosition()));
                await NextStep(cancellationToken);
            }

            await LaserActivatedRoutine(slot.Target, slotIndex, cancellationToken);
            _subroutineData[slotIndex] = null;
            await NextStep(cancellationToken);
        }
    }

    private async Task TakeTarget(SubroutineData slot, CancellationToken cancellationToken)
    {
        var previous = slot.Target;
        while ((slot.Target = LevelInstance?.GetTargetByFilter(
            this, Config!.TargetResolver, unit => unit != previous && IsInRange(unit, CurrentRelativeRange))) is null)
        {
            await Wait.StepSeconds(FIND_TARGET_INTERVAL, cancellationToken);
            slot.Cooldown -= FIND_TARGET_INTERVAL;
        }

        await RotateToAngle(AngleTowards(slot.Target.GetRandomTargetPosition()), ROTATION_ANIM_DURATION, cancellationToken);
        slot.Cooldown -= ROTATION_ANIM_DURATION;
    }

    private async Task LaserActivatedRoutine(IUnit target, int slotIndex, CancellationToken cancellationToken)
    {
        float timeFromLastDamage = Config!.DamageFrequency;
        var player = target as PlayerController;
        bool hadShield = player?.Shield > 0;
        var offset = AimAt(target, player) - target.Position;
        ToggleLaserEnabled(true, slotIndex);
        for (float progress = 0; progress < 1 && target.IsAlive; progress += Time.PHYSICS_STEP / LaserDuration)
        {
            // When the shield breaks or comes back, the beam finds another end.
            if (player is not null && hadShield != player.Shield > 0)
            {
                hadShield = !hadShield;
                offset = AimAt(target, player) - target.Position;
            }

            var end = target.Position + offset;
            if (Array.FindIndex(_subroutineData, slot => slot is not null) == slotIndex)
                TurnTo(AngleTowards(end));

            SetLaserEndPos(end, slotIndex);
            if (timeFromLastDamage >= Config.DamageFrequency)
            {
                DamageTarget(target, CreateTick(timeFromLastDamage));
                timeFromLastDamage = 0;
            }
            else
            {
                timeFromLastDamage += Time.PHYSICS_STEP;
            }

            await NextStep(cancellationToken);
        }

        ToggleLaserEnabled(false, slotIndex);
    }

    private Vector3 AimAt(IUnit target, PlayerController? player) =>
        player?.GetRandomLaserTargetPosition(_FireOrigin.Position) ?? target.GetRandomTargetPosition();

    /// <summary>One beam's way to its next shot.</summary>
    private sealed class SubroutineData(float cooldown)
    {
        public IUnit? Target { get; set; }

        public float Cooldown { get; set; } = cooldown;
    }
}

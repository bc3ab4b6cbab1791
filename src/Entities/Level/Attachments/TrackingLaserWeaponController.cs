using System.Numerics;
using Engine.Frames;
using Entities.Level.Towers;
using Entities.Level.Units;
using Entities.Level.Units.Player;

namespace Entities.Level.Attachments;

/// <summary>Keeps a beam on each of several targets.</summary>
public sealed class TrackingLaserWeaponController : ALaserWeaponController<TrackingLaserWeaponConfig>, IWeaponAttachmentWithRange
{
    private const float FIND_TARGET_INTERVAL = .1f;
    private const float ROTATION_ANIM_DURATION = .3f;

    private SubroutineData[] _subroutineData = [];

    public float CurrentRelativeRange { get; private set; }

    public override void ResetCooldown()
    {
        foreach (var slot in _subroutineData)
            slot.Cooldown = 0;
    }

    public void OverrideRange(float relativeRange) => CurrentRelativeRange = relativeRange;

    public void ResetRange() => CurrentRelativeRange = Config!.WeaponRelativeRange;

    protected override void Initialize(TrackingLaserWeaponConfig config, TowerController? parentTower)
    {
        base.Initialize(config, parentTower);
        CurrentRelativeRange = config.WeaponRelativeRange;
        _subroutineData = new SubroutineData[config.TargetCount];
        for (int i = 0; i < _subroutineData.Length; i++)
            _subroutineData[i] = new SubroutineData(this, i);
    }

    protected override Task ShootingRoutine(CancellationToken cancellationToken) =>
        Task.WhenAll(Array.ConvertAll(_subroutineData, slot => RunSlot(slot, cancellationToken)));

    // Searching, turning and burning are part of the one routine: a laser allocates nothing from shot to shot.
    private async Task RunSlot(SubroutineData slot, CancellationToken cancellationToken)
    {
        while (true)
        {
            ToggleLaserEnabled(false, slot.Index);
            slot.Begin(Cooldown);
            while (!slot.HasTarget || slot.Cooldown > 0)
            {
                if (!slot.HasTarget)
                {
                    slot.Previous = slot.Target;
                    while (!TryTakeTarget(slot))
                    {
                        await Wait.StepSeconds(FIND_TARGET_INTERVAL, cancellationToken);
                        slot.Cooldown -= FIND_TARGET_INTERVAL;
                    }

                    var (start, end) = (_RotationTransform.Rotation, RotationOf(AngleTowards(slot.Target!.GetRandomTargetPosition())));
                    for (float elapsed = 0; elapsed < ROTATION_ANIM_DURATION;)
                    {
                        elapsed = Math.Min(elapsed + Time.PHYSICS_STEP, ROTATION_ANIM_DURATION);
                        _RotationTransform.Rotation = Quaternion.Slerp(start, end, elapsed / ROTATION_ANIM_DURATION);
                        await NextStep(cancellationToken);
                    }

                    slot.Cooldown -= ROTATION_ANIM_DURATION;
                }

                slot.Cooldown -= Time.PHYSICS_STEP;
                TurnTo(AngleTowards(slot.Target!.GetRandomTargetPosition()));
                await NextStep(cancellationToken);
            }

            BeginBeam(slot);
            for (float progress = 0; progress < 1 - ROUNDING && slot.HasTarget; progress += Time.PHYSICS_STEP / LaserDuration)
            {
                Burn(slot);
                await NextStep(cancellationToken);
            }

            ToggleLaserEnabled(false, slot.Index);
            slot.IsBusy = false;
            await NextStep(cancellationToken);
        }
    }

    private bool TryTakeTarget(SubroutineData slot)
    {
        slot.Target = LevelInstance?.GetTargetByFilter(this, Config!.TargetResolver, slot.Fits);
        return slot.Target is not null;
    }

    private void BeginBeam(SubroutineData slot)
    {
        slot.TimeFromLastDamage = Config!.DamageFrequency;
        slot.MeetsShield = HasShield(slot.Target!);
        slot.Offset = AimAt(slot.Target!) - slot.Target!.Position;
        ToggleLaserEnabled(true, slot.Index);
    }

    private void Burn(SubroutineData slot)
    {
        var target = slot.Target!;

        // When the shield breaks or comes back, the beam finds another end.
        if (slot.MeetsShield != HasShield(target))
        {
            slot.MeetsShield = !slot.MeetsShield;
            slot.Offset = AimAt(target) - target.Position;
        }

        var end = target.Position + slot.Offset;
        if (Array.Find(_subroutineData, static other => other.IsBusy) == slot)
            TurnTo(AngleTowards(end));

        SetLaserEndPos(end, slot.Index);
        if (IsTickDue(slot.TimeFromLastDamage))
        {
            DamageTarget(target, CreateTick(slot.TimeFromLastDamage));
            slot.TimeFromLastDamage = 0;
        }

        slot.TimeFromLastDamage += Time.PHYSICS_STEP;
    }

    private static bool HasShield(IUnit target) => target is PlayerController { Shield: > 0 };

    private Vector3 AimAt(IUnit target) =>
        target is PlayerController player ? player.GetRandomLaserTargetPosition(_FireOrigin.Position) : target.GetRandomTargetPosition();

    /// <summary>One beam on its way to its next shot and through it.</summary>
    private sealed class SubroutineData
    {
        public SubroutineData(TrackingLaserWeaponController laser, int index)
        {
            Index = index;
            Fits = unit => unit != Previous && laser.IsInRange(unit, laser.CurrentRelativeRange);
        }

        public int Index { get; }

        /// <summary>Whom the beam may take next: not the one that it has had.</summary>
        public Predicate<IUnit> Fits { get; }

        public IUnit? Target { get; set; }

        public IUnit? Previous { get; set; }

        public bool HasTarget => Target is { IsAlive: true };

        public float Cooldown { get; set; }

        /// <summary>False for the moment between two shots; the first busy beam turns the weapon.</summary>
        public bool IsBusy { get; set; }

        public float TimeFromLastDamage { get; set; }

        public bool MeetsShield { get; set; }

        /// <summary>From the target to the end of the beam.</summary>
        public Vector3 Offset { get; set; }

        public void Begin(float cooldown) => (Target, Cooldown, IsBusy) = (null, cooldown, true);
    }
}

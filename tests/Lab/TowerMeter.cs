using Engine.Frames;
using Entities.Level.Attachments;
using Entities.Level.Towers;
using Players;

namespace Lab;

/// <summary>Measures how often a tower acts, and what it does each time.</summary>
internal sealed class TowerMeter(GameSession game, TowerController tower, AttackLog attacks)
{
    /// <summary>Enough for a grinder, whose hits get stronger, to reach its full strength.</summary>
    private const int MIN_HITS = 70;

    /// <summary>The last ones.</summary>
    private const int MEASURED_HITS = 20;

    /// <summary>Enough for fractions of coins to add up.</summary>
    private const int MIN_SUPPLIES = 20;

    private const int MIN_BEAMS = 6;
    private const int MAX_SECONDS = 1800;

    private readonly LaserBeamController? _beam = tower.Object.FindAllInChildren<LaserBeamController>(includeInactive: true).FirstOrDefault();
    private readonly List<double> _beamStarts = [];
    private readonly List<(double Seconds, double Amount)> _supplies = [];
    private double _pause;

    /// <summary>The sum of all that towers can provide. Only one of them is active.</summary>
    private double Stock
    {
        get
        {
            var (scene, ship) = (game.Field, game.Field.PlayerController);
            return (double)ship.CurrentHealth + ship.Shield + scene.CurrencyController.RunCoins + scene.BoostAbilityController.RemainingDuration;
        }
    }

    public void Measure(Dictionary<Stat, double> stats)
    {
        bool isWeapon = tower.Attachment is IWeaponController;
        double timeout = Time.Now + MAX_SECONDS;
        while (isWeapon ? attacks.FindShots(tower).Count() < MIN_HITS || (_beam is not null && _beamStarts.Count < MIN_BEAMS) : _supplies.Count < MIN_SUPPLIES)
        {
            if (Time.Now > timeout)
                throw new TimeoutException($"{tower.TowerInstance!.Definition.UniqueID} does nothing.");

            double stock = Stock;
            bool wasBeamOn = _beam?.Object.ActiveSelf == true;
            game.StepFrames();
            if (Stock - stock > .001)
                _supplies.Add((Time.Now, Stock - stock));

            TrackBeam(wasBeamOn);
        }

        double[] starts = _beam is not null ? [.. _beamStarts]
            : isWeapon ? [.. attacks.FindShots(tower).Select(static hit => hit.Seconds)]
            : [.. _supplies.Select(static supply => supply.Seconds)];
        stats[Stat.Rate] = (starts.Length - 1) / (starts[^1] - starts[0]);
        stats[Stat.Recharge] = _beam is null ? stats[Stat.Rate] : (starts.Length - 1) / _pause;
        stats[Stat.Effect] = isWeapon
            ? AttackLog.GetNormalDamage(attacks.FindShots(tower).TakeLast(MEASURED_HITS).Select(static hit => hit.Damage))
            : _supplies.Average(static supply => supply.Amount);
    }

    private void TrackBeam(bool wasOn)
    {
        bool isOn = _beam?.Object.ActiveSelf == true;
        if (isOn && !wasOn)
            _beamStarts.Add(Time.Now);

        if (!isOn && _beamStarts.Count > 0)
            _pause += GameSession.FRAME_SECONDS;
    }
}

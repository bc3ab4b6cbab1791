/*
 * Lets time pass and makes the clock wrong or right, while the game is open, asleep or closed. The
 * wall clock shows the correct time plus _clockError, so CorrectTime can be worked out whatever
 * the game sees. SetClock and the restarts go through MoveClock, which changes the error, while
 * Pass and Sleep advance the wall clock and leave the error as it is.
 */
using Engine.Frames;
using Tesk.Core.GlobalManager;
using Tesk.Seasonality;
using Tesk.Seasonality.Season;

namespace Players.Exploring;

/// <summary>Time passes, and the clock is wrong or corrected.</summary>
public sealed partial class TimeWorld
{
    /// <summary>What the last update has changed about the seasons.</summary>
    private Action? _seasonChange;

    /// <summary>How far the computer's clock is ahead.</summary>
    private TimeSpan _clockError;
    /// <summary>
    /// Stays true after the clock is corrected, and relaxes the rules on gifts, energy and running
    /// seasons from then on.
    /// </summary>
    private bool _wasClockChanged;
    private bool _hasTravelled;
    private bool _wereSeasonsChanged;

    private DateTimeOffset CorrectTime => _game.WallClock.GetUtcNow() - _clockError;

    /// <summary>Passes time while the game is open.</summary>
    private void Pass(TimeSpan time, int steps)
    {
        for (int i = 0; i < steps; i++)
        {
            _game.WallClock.Advance(time / steps);
            Step(FRAMES_PER_CHECK, seconds: .02);
        }
    }

    /// <summary>Passes time until the running season with that module has ended.</summary>
    private void PassSeason<T>() where T : class
    {
        if (!AGame.Require<SeasonalityManager>().TryGetSeason(
            static season => season.CurrentState == SeasonState.InProgress && season.HasModule<T>(), out var season))
            return;

        // The last seconds pass in frames, as in a game.
        var untilEnd = season.EndDate - Clock.UtcNow - Tolerance;
        if (untilEnd > TimeSpan.Zero)
            Pass(untilEnd, steps: 8);

        // Sixty frames of .1 seconds make six seconds, enough to cross the three that Tolerance
        // held back.
        Step(60);
    }

    private void Sleep(TimeSpan time)
    {
        _game.Loop.SetFocus(false);
        _game.Loop.SetPaused(true);
        _game.WallClock.Advance(time);
        _game.Loop.SetPaused(false);
        _game.Loop.SetFocus(true);
    }

    private void SetClock(TimeSpan error) => MoveClock(error, TimeSpan.Zero);

    private void Restart(TimeSpan timeClosed) => Restart(timeClosed, _clockError);

    private void RestartWithClock(params TimeSpan[] errors)
    {
        // Each stop is settled and checked on its own, as Play only checks after the last one, and
        // CheckSeasons also records points for later comparison.
        foreach (var error in errors)
        {
            Restart(TimeSpan.FromMinutes(5), error);
            Settle();
            CheckSeasons();
        }
    }

    private void Restart(TimeSpan timeClosed, TimeSpan clockError)
    {
        _game.Loop.Dispose();
        _bookkeeper.OnGameClosed();
        MoveClock(clockError, timeClosed);
        _game.Restart();
        WaitUntilLoaded();
    }

    private void CutPower()
    {
        _game.Kill();
        WaitUntilLoaded();
    }

    private void Update(Action? seasonChange)
    {
        _seasonChange = seasonChange;
        _wereSeasonsChanged |= seasonChange is not null;
        Restart(TimeSpan.FromMinutes(5));
    }

    private void Travel(TimeSpan offset)
    {
        ChangeTimeZone(offset);
        Restart(TimeSpan.FromHours(9));
    }

    private void ChangeTimeZone(TimeSpan offset)
    {
        _hasTravelled = true;
        // Eight hours east twice make 16 hours or .67 days, which rounds to one day and leaves -8
        // hours. TimeZoneInfo refuses offsets beyond 14 hours.
        var zone = _game.WallClock.LocalTimeZone.BaseUtcOffset + offset;

        // Around the world.
        zone -= TimeSpan.FromDays(Math.Round(zone.TotalDays));
        _game.WallClock.SetLocalTimeZone(TimeZoneInfo.CreateCustomTimeZone($"{zone}", zone, null, null));
    }

    private void MoveClock(TimeSpan error, TimeSpan passedTime)
    {
        // Has to come before _clockError changes, since CorrectTime subtracts the old error. If
        // the clock shows 13:00 and is an hour ahead, five minutes closed and a new error of -1
        // hour give 11:05.
        var time = CorrectTime + passedTime + error;
        _wasClockChanged |= error != _clockError;
        _clockError = error;
        _game.WallClock.AdjustTime(time);
    }
}

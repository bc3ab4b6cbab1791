using Engine.Assets;
using Engine.Frames;
using Engine.Objects;
using Entities.View;
using Newtonsoft.Json.Linq;
using Tesk.Core.GlobalManager;
using Tesk.Core.GlobalManager.Reboot;
using Tesk.Purchasing;
using Tesk.Purchasing.Stores;

namespace Players.Exploring;

public sealed partial class PurchaseWorld
{
    /// <summary>The ids of purchases from other devices start with it.</summary>
    private const string FOREIGN = "foreign-";

    private const string STORE_FILE = LocalStore.FILE + ".dat";

    /// <summary>Whether a change to the file doesn't wait for the end of the frame, when all others are saved together.</summary>
    private static bool IsSavedImmediately(string file) =>
        file.StartsWith(LocalStore.FILE, StringComparison.Ordinal) || file.StartsWith("preferences", StringComparison.Ordinal);

    private void Order(string offer, LocalStoreResponse response)
    {
        _store.NextResponse = response;
        BusyPlayer.Buy(offer);

        // The store only gets the order in the next frame, unless the game has refused it.
        _game.StepFrames();
        if (_store.NextResponse is null && response.AfterSeconds > 0)
            _slowResponses[offer] = Clock.UtcNow.AddSeconds(response.AfterSeconds);

        _isReportMissing |= _store.NextResponse is null && response == NotReported;
        _store.NextResponse = null;
    }

    private void Press(params string[] offers)
    {
        Array.ForEach(offers, BusyPlayer.Buy);
        _game.StepFrames();
    }

    private void ReceiveFromOtherDevice(string product)
    {
        var purchase = new JObject { [$"{FOREIGN}{++_foreignPurchaseCount}"] = product };
        Assets.Load<PaidPurchasesVariable>("saves/paid-purchases").Merge(new JObject { ["Products"] = purchase }.ToString());
        _game.StepFrames();
    }

    /// <param name="sleep">How long the computer sleeps before that.</param>
    private void Pass(int seconds, TimeSpan sleep = default)
    {
        _game.WallClock.Advance(sleep);
        _game.StepFrames((int)(seconds / GameLoop.MAX_FRAME_SECONDS), GameLoop.MAX_FRAME_SECONDS);
    }

    private void LeaveRun()
    {
        _game.Levels.CloseLevel(showOverlay: false);
        Pass(seconds: 3);
    }

    private void Start(Action start)
    {
        _isReportMissing = false;
        _slowResponses.Clear();
        _failures.Clear();
        start();
        Settle();
    }

    /// <summary>Waits until the game has loaded. The player gives up an unfinished run.</summary>
    private void Settle()
    {
        if (!AGame.IsLoaded)
            _game.StepUntilOpen<ConfirmationWindow>()._Left._Button.Clicked.Dispatch();

        _game.StepUntil(static () => AGame.IsLoaded, "the game had loaded");
        _game.StepFrames(12);
    }

    private void Reboot()
    {
        GameRebootUtility.Reboot();
        _game.StepUntil(static () => !AGame.IsLoaded, "the game rebooted");
        _game.StepUntil(static () => AGame.IsLoaded || GameSession.FindOpen<ConfirmationWindow>() is not null, "the game had loaded again");
    }

    /// <summary>The store saves immediately what it sells, but the game saves at the end of the frame that the player has it.</summary>
    private void KillDuringSale(string? offer = null)
    {
        if (offer is not null)
        {
            _store.NextResponse = Paid;
            BusyPlayer.Buy(offer);
        }

        // The store looks for payments every second.
        Dictionary<string, byte[]> files;
        int frames = 0;
        do
        {
            files = _game.ReadFiles();
            _game.StepFrames();
        }
        while (_game.ReadFiles()[STORE_FILE].SequenceEqual(files[STORE_FILE]) && ++frames < 90);

        _store.NextResponse = null;
        Restart(files, IsSavedImmediately);
    }

    /// <summary>Only what belongs to the player and not to the game stays.</summary>
    private void ChangeGame()
    {
        Pass(seconds: 3);
        var files = new Dictionary<string, byte[]>(Beginnings.Value.Files);
        Restart(files, static file => IsSavedImmediately(file) || file.StartsWith("player.", StringComparison.Ordinal));
        _hasChangedGame = true;
    }

    /// <param name="isKept">Selects the current files that replace the others.</param>
    private void Restart(Dictionary<string, byte[]> files, Func<string, bool> isKept)
    {
        foreach (var (name, content) in _game.ReadFiles().Where(file => isKept(file.Key)))
            files[name] = content;

        _game.Restart(files);
    }
}

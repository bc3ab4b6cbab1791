using Engine.Assets;
using Engine.Frames;
using Engine.Input;
using Entities.Authentication.View;
using Entities.Economy;
using Entities.Level;
using Entities.Level.Collection;
using Entities.Level.LevelContext;
using Entities.Level.Saving;
using Entities.Loadout.View;
using Entities.Profile;
using Entities.Shop;
using Entities.View;
using Entities.WorldProgress;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem.Global;
using Tesk.Saving;
using Tesk.UniversalOffers;
using Tesk.UniversalOffers.Handlers;
using Tesk.View.Windows;

namespace Players.Devices;

/// <summary>The player in front of a computer.</summary>
internal sealed class DevicePlayer(GameSession game)
{
    private const int STARTING_COINS = 200_000;
    private const int STARTING_PARTS = 20_000;
    private const int MAX_WINDOWS = 12;
    private const double WINDOW_SECONDS = .6;

    private readonly ScriptedPointer _pointer = new();

    private static WorldLevelContext LatestStage => new(AGame.Require<WorldManager>().LatestStage);

    /// <returns>What kept the player from doing it, or null.</returns>
    public string? Act(ComputerCommand command)
    {
        if (command.Action is not ("answer" or "press upgrade" or "look") && FindObstacle(staysInRun: command.Action == "finish run") is { } obstacle)
            return obstacle;

        switch (command.Action)
        {
            case "look":
                game.StepSeconds(int.Parse(command.Detail));
                FindObstacle(staysInRun: true);
                break;
            case "prepare":
                Prepare(command.Mark);
                break;
            case "win":
                game.Play(LatestStage);
                return Win(command.Mark);
            case "start run":
                game.Play(LatestStage);
                break;
            case "finish run" when game.Levels.IsLevelPlaying:
                return Win(command.Mark);
            case "open tower":
                return OpenTower(int.Parse(command.Detail));
            case "press upgrade":
                return Upgrade();
            case "buy":
                return Buy(command.Detail);
            case "rename":
                AGame.Require<IProfileManager>().TryChangeName(command.Detail);
                break;
            case "equip":
                Equip(int.Parse(command.Detail));
                break;
            case "answer":
                return Answer(isLocal: command.Detail == "local", command.Mark);
        }

        game.StepSeconds(.5);
        return null;
    }

    /// <summary>Closes what is in front, as players do, except for the question about two games.</summary>
    private string? FindObstacle(bool staysInRun)
    {
        for (int i = 0; i < MAX_WINDOWS; i++)
        {
            game.StepUntil(static () => AGame.IsLoaded || AGame.Service<WindowManager>()?.WindowDetailInFocus is not null, "the game had loaded");
            switch (AGame.Service<WindowManager>()?.WindowDetailInFocus?.WindowController)
            {
                case ZRVMigrationWindowController:
                    return "the game asks which of two to continue";
                case ConfirmationWindow { _Right._Button: var next }:
                    next.Clicked.Dispatch();
                    break;
                case { } window:
                    window.CloseWindow();
                    break;
                case null:
                    return game.Levels.IsLevelPlaying && !staysInRun ? "the player is in a run" : null;
            }

            game.StepSeconds(WINDOW_SECONDS);
        }

        throw new TimeoutException($"There is always another window: {AGame.Service<WindowManager>()?.WindowDetailInFocus?.WindowController}");
    }

    private void Prepare(string mark)
    {
        DeedRecorder.AddMark(mark);
        ExperiencedPlayer.SetProgress(completedStage: 8, currentStage: 8);
        AGame.Require<ICurrencyManager>().AddCurrency(CurrencyGlobalData.SoftCurrency, STARTING_COINS, DirtyFlag.OnEndOfFrame);
        foreach (var tower in AGame.Require<LoadoutManager>().AllTowers)
            tower.MaterialCount += STARTING_PARTS;
    }

    private string? Win(string mark)
    {
        // Meanwhile, the game may ask a question, or continue with that of another computer.
        game.StepSeconds(1);
        if (FindObstacle(staysInRun: true) is { } obstacle)
            return obstacle;

        game.StepUntil(static () => GameSession.IsBoardOpen, "the board opened");
        var run = game.Level;
        while (!run.IsFinished)
            run.SetWaveResult(RunResultType.Win);

        DeedRecorder.AddMark(mark);
        LevelManager.ShowReward(game.Levels.EndRun(run)).Forget(nameof(DevicePlayer));
        game.Levels.CloseLevel(showOverlay: false);
        game.StepUntil(() => game.Levels.CanStartLevel, "the run was closed");
        game.StepSeconds(.5);
        return null;
    }

    private string? OpenTower(int index)
    {
        var towers = AGame.Require<LoadoutManager>().AllTowers.Where(static tower => tower is { IsUnlocked: true, HasEnoughCurrencyForNextUpgrade: true }).ToArray();
        if (towers.Length == 0)
            return "no tower can be upgraded";

        AGame.Require<LoadoutManager>().TowerWindow!.Open(towers[index % towers.Length]);
        return WaitFor<LoadoutTowerWindowController>() is null ? "the tower can't be opened" : null;
    }

    /// <summary>Closes other windows that come in between, such as an offer.</summary>
    private T? WaitFor<T>() where T : BaseWindowController
    {
        for (int i = 0; i < MAX_WINDOWS; i++)
        {
            game.StepSeconds(WINDOW_SECONDS);
            if (GameSession.FindOpen<T>() is { } window)
                return window;

            if (GameSession.FindOpen<BaseWindowController>() is { } other and not ZRVMigrationWindowController)
                other.CloseWindow();
        }

        return null;
    }

    private string? Upgrade()
    {
        if (GameSession.FindOpen<LoadoutTowerWindowController>() is not { } window)
            return "the window of the tower isn't there any more";

        _pointer.Click(window._UpgradeButton);
        game.StepSeconds(.5);
        return null;
    }

    private string? Buy(string product)
    {
        var offer = Assets.Load<ABaseOfferDefinitionProvider>("shop/offers/" + product).GetCurrentBaseOffer()!;
        bool isStarted = false;
        game.StepUntil(() => isStarted = isStarted || TryStartPurchase(offer), "the shop was open");
        if (WaitFor<TrialPurchaseWindowController>() is not { } confirmation)
            return "the store doesn't ask whether to buy it";

        _pointer.Click(confirmation._GetButton);
        game.StepSeconds(2);
        return null;
    }

    private static bool TryStartPurchase(IBaseOffer offer)
    {
        var purchase = PurchaseContext.GetDefaultContext();
        if (AGame.Require<OfferManager>().TryGetPurchaseHandler(offer, out AOfferHandler? handler))
            handler.TryPurchaseOffer(offer, purchase, static _ => { });

        return purchase.State == PurchaseState.Success;
    }

    private static void Equip(int index)
    {
        var loadout = AGame.Require<LoadoutManager>();
        var towers = loadout.AllTowers.Where(static tower => tower.IsUnlocked).ToArray();
        loadout.SetTowerEquipped(LoadoutManager.TOWER_SLOT_COUNT - 1, towers[index % towers.Length]);
    }

    private string? Answer(bool isLocal, string mark)
    {
        if (GameSession.FindOpen<ZRVMigrationWindowController>() is not { } question)
            return "the question isn't there any more";

        if (isLocal)
            DeedRecorder.AddMark(mark);

        _pointer.Click(isLocal ? question._CancelButton! : question._LoadSavedDataButton!);
        game.StepSeconds(2);
        FindObstacle(staysInRun: true);
        if (!isLocal)
            DeedRecorder.AddMark(mark);

        game.StepSeconds(1);
        return null;
    }
}

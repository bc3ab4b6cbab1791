using Tesk.Core.Utils;
using Tesk.GameServices.CloudSave.Data;

namespace Tesk.GameServices.CloudSave;

/// <summary>What to do so that all devices of a player continue with the same game.</summary>
public enum SyncStep
{
    /// <summary>The account has everything.</summary>
    None = 0,

    /// <summary>Read the account, as another device may have changed it.</summary>
    Read = 1,

    Upload = 2,

    /// <summary>Continue with the game in the account, which has everything that this one has.</summary>
    TakeOver = 3,

    /// <summary>Let the player choose, as both games have progress that the other one lacks.</summary>
    Ask = 4,

    /// <summary>Leave the account alone until the player has updated this version, which can't read everything in there.</summary>
    UpdateProgram = 5,
}

/// <summary>
/// Decides how the game on this device and the one in the player's account become the same. It needs neither files nor a clock or a
/// network: tell it what has happened, and then do what <see cref="NextStep"/> says. So every order of events can be tested.
/// </summary>
/// <param name="game">The game on this device.</param>
/// <param name="version">The version of this program.</param>
public sealed class SyncPlanner(CloudSaveSO game, Version version)
{
    private bool _isAccountKnown;
    private bool _isUploadRequested;
    private (AccountGame? Account, int Revision, SyncStep Step) _lastComparison;

    /// <summary>Null until it was read.</summary>
    public AccountGame? Account { get; private set; }

    public SyncStep NextStep => _isAccountKnown ? Compare() : SyncStep.Read;

    /// <summary>
    /// Whether the account has something that this game lacks, as far as is known. Nothing is uploaded until one of the two is given up. If
    /// that was only something minor, any progress in this game settles it.
    /// </summary>
    public bool HasOtherGame => CanTakeOver || Compare() == SyncStep.Ask;

    public bool CanTakeOver => Compare() == SyncStep.TakeOver;

    /// <summary>Call it whenever another device may have changed the account.</summary>
    public void ExpectChanges() => _isAccountKnown = false;

    /// <summary>Call it when the player leaves the account or this game.</summary>
    public void ForgetAccount() => (Account, _isAccountKnown) = (null, false);

    public void OnRead(AccountGame account) => (Account, _isAccountKnown) = (account, true);

    /// <summary>Call it if the account lacks something that needn't replace the games on other devices, such as energy that has refilled.</summary>
    public void RequestUpload() => (_isUploadRequested, _lastComparison) = (true, default);

    /// <param name="saves">The text of each save on this device by its ID.</param>
    public GameUpload StartUpload(IReadOnlyDictionary<string, string> saves)
    {
        _isUploadRequested = false;
        game.RecordUpload(Account!);
        var changes = saves.Where(save => Account!.Saves.GetValueOrDefault(save.Key) != save.Value).ToDictionary();
        return new GameUpload(changes, new GameHistory(game.History), Account!.LastChange, version);
    }

    /// <param name="time">When the account was changed, by the backend's clock.</param>
    public void OnUploaded(GameUpload upload, DateTime time)
    {
        var saves = new Dictionary<string, string>(Account!.Saves);
        foreach (var (id, text) in upload.Saves)
            saves[id] = text;

        Account = Account with { Saves = saves, History = upload.History, LastChange = time, Version = upload.Version };
    }

    /// <summary>The upload was refused, as another device was faster, or there was no response. It may have arrived even then.</summary>
    public void OnUploadFailed()
    {
        RequestUpload();
        ExpectChanges();
    }

    /// <summary>The player has chosen the game on this device.</summary>
    public void Keep() => game.Keep(Account!.History);

    /// <summary>Replaces the game on this device. Its saves follow when each of them is used next, which has to be after a restart.</summary>
    public void TakeOver() => game.TakeOver(Account!);

    /// <summary>Some callers need to know it in every frame, and a history can be long.</summary>
    private SyncStep Compare()
    {
        if (!ReferenceEquals(_lastComparison.Account, Account) || _lastComparison.Revision != game.Revision)
            _lastComparison = (Account, game.Revision, Account is null ? SyncStep.None : Compare(Account));

        return _lastComparison.Step;
    }

    private SyncStep Compare(AccountGame account)
    {
        if (account.Version > version)
            return SyncStep.UpdateProgram;

        // Upload the player's decisions as well, so that no other device asks about the same games.
        bool isUploadDue = _isUploadRequested || game.HasMinorChanges || game.History.HasGivenUpMoreThan(account.History);
        return game.History.CompareTo(account.History) switch
        {
            GameRelation.Ahead => SyncStep.Upload,
            GameRelation.Behind => SyncStep.TakeOver,
            GameRelation.Diverged => SyncStep.Ask,
            _ => isUploadDue ? SyncStep.Upload : SyncStep.None,
        };
    }
}

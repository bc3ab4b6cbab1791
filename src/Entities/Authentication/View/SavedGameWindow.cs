using Engine.Frames;
using Engine.Objects;
using Entities.CloudSave;
using Entities.View;
using Entities.View.Shell;
using Tesk.Core.GlobalManager;
using Tesk.GameServices.Authentication;
using Tesk.GameServices.Authentication.View;
using Tesk.GameServices.CloudSave;
using Tesk.GameServices.Common;

namespace Entities.Authentication.View;

/// <summary>The account holds a game that this device does not have yet.</summary>
public sealed class ZRVMigrationWindowController : MigrationWindowController
{
    public static readonly Template<ZRVMigrationWindowController> Template = new("Windows/SavedGame", static () => Kit.Window("Profile/SavedGameFound", static frame =>
    {
        AccountKit.Message(frame.Body, "cloud", ButtonColor.Blue, "Profile/SavedGameText");
        var (cancel, load) = AccountKit.Answers(frame.Body, "Common/Cancel", ButtonColor.Grey, "Profile/LoadIt");
        return new ZRVMigrationWindowController { _CancelButton = cancel, _LoadSavedDataButton = load };
    }, hasCloseButton: false));

    private static SimpleSyncCloudSaveManager? Sync => AGame.Service<ICloudSaveData>() as SimpleSyncCloudSaveManager;

    protected override void OnCancelButtonClicked()
    {
        if (Sync is { HasSavedGame: true } sync)
            sync.KeepOwnGame();

        base.OnCancelButtonClicked();
    }

    protected override void OnLoadSavedDataButtonClicked()
    {
        if (Sync is { HasSavedGame: true } sync)
            sync.TakeSavedGame();
        else if (AGame.Service<AuthenticationManager>() is { CurrentPlatformAdapter: not null } accounts)
            TakePlatformAccount(accounts).Forget(nameof(ZRVMigrationWindowController));
        else
            Debug.LogError("SignIn to platform failed");
    }

    /// <summary>A refused one leaves the player in the account that he has.</summary>
    private async Task TakePlatformAccount(AuthenticationManager accounts)
    {
        AGame.Service<ViewExtensions>()?.ShowLoadingOverlay();
        accounts.AnonymousSignOut();
        var response = await accounts.SignInPlatform(new SignInOptions());
        if (!response.Sucessfull)
        {
            Debug.LogError("SignIn to platform failed");
            await accounts.AnonymousSignIn(new SignInOptions(CreateAccount: false));
        }

        AGame.Service<ViewExtensions>()?.HideLoadingOverlay();
        if (response.Sucessfull)
            Sync?.TakeSavedGame();
    }
}

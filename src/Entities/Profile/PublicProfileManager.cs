using Engine.Frames;
using Engine.Signals;
using Tesk.Core.GlobalManager;
using Tesk.GameServices.Authentication;
using Tesk.Loader;

namespace Entities.Profile;

/// <summary>What others call the player. Everybody has such a name, also before he has chosen one.</summary>
public sealed class PublicProfileManager : ALoadableServiceManager<PublicProfileManager>
{
    private AuthenticationManager? _authManager;

    public string PlayerName => _authManager?.PlayerName ?? "";

    public string FallBackUserName => _authManager?.FallBackUserName ?? "";

    public Signal<string>? NameChangedSignal => _authManager?.NameChangedSignal;

    /// <summary>Others see the name as soon as the account is reached.</summary>
    public void Publish(string name)
    {
        if (_authManager is { IsSignedIn: true } accounts)
            accounts.ChangePlayerName(name).Forget(nameof(PublicProfileManager));
    }

    protected override Task LoadRoutine(Action<float> progressCallback)
    {
        _authManager = AGame.Service<AuthenticationManager>();
        if (_authManager is { IsSignedIn: true, HasChangedName: false })
            Publish(FallBackUserName);

        return Task.CompletedTask;
    }

    protected override void PopulateDependencies(HashSet<Type> dependencies)
    {
        base.PopulateDependencies(dependencies);
        dependencies.Add(typeof(AuthenticationManager));
    }
}

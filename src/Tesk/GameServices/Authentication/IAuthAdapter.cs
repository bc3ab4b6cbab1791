using Tesk.GameServices.Common;

namespace Tesk.GameServices.Authentication;

/// <summary>A platform that knows who the player is.</summary>
public interface IAuthAdapter
{
    bool HasIdentity { get; }

    Task Prepare();

    void Terminate();

    Task SignOut();

    Task<GameServicesResponse> SignIn(SignInOptions options);

    Task<GameServicesResponse> LinkAccount(LinkOptions options);
}

/// <summary>A platform that this build does not reach.</summary>
public abstract class AAuthAdapter : IAuthAdapter
{
    public bool IsCurrentlySigningIn { get; set; }

    public virtual bool HasIdentity => false;

    public virtual Task Prepare() => Task.CompletedTask;

    public virtual void Terminate()
    {
    }

    public virtual Task SignOut() => throw NotAvailable();

    public virtual Task<GameServicesResponse> SignIn(SignInOptions options) => throw NotAvailable();

    public virtual Task<GameServicesResponse> LinkAccount(LinkOptions options) => throw NotAvailable();

    private NotSupportedException NotAvailable() => new($"{GetType().Name} is not available in this build.");
}

/// <summary>What a platform gives to prove who the player is.</summary>
public abstract class AAuthData(bool authenticated = false)
{
    public bool Authenticated => authenticated;
}

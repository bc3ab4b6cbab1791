namespace Tesk.GameServices.Authentication.Google;

public sealed class GooglePlayGamesAuthAdapter : AAuthAdapter;

/// <summary>A code with which a server can ask the platform who the player is.</summary>
public sealed class GooglePlayGamesAuthData(string serverAuthCode, bool authenticated) : AAuthData(authenticated)
{
    public string ServerAuthCode => serverAuthCode;
}

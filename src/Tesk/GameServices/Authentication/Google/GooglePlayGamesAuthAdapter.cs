namespace Tesk.GameServices.Authentication.Google;

public sealed class GooglePlayGamesAuthAdapter : AAuthAdapter;

public sealed class GooglePlayGamesAuthData(string serverAuthCode, bool authenticated) : AAuthData(authenticated)
{
    public string ServerAuthCode => serverAuthCode;
}

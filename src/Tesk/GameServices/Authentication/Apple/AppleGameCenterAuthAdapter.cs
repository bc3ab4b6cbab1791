namespace Tesk.GameServices.Authentication.Apple;

public sealed class AppleGameCenterAuthAdapter : AAuthAdapter;

public sealed class AppleGameCenterAuthData(
    string signature, string teamPlayerID, string salt, string publicKeyUrl, ulong timestamp, bool authenticated)
    : AAuthData(authenticated)
{
    public string Signature => signature;

    public string TeamPlayerID => teamPlayerID;

    public string Salt => salt;

    public string PublicKeyUrl => publicKeyUrl;

    public ulong Timestamp => timestamp;
}

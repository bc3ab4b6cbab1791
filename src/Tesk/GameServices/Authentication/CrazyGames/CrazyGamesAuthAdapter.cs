namespace Tesk.GameServices.Authentication.CrazyGames;

public sealed class CrazyGamesAuthAdapter : AAuthAdapter;

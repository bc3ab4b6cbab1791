namespace Tesk.GameServices.Authentication;

/// <summary>From the environment of the program, where servers and tools have them. Players have none.</summary>
public static class ServiceAccountSettings
{
    public static string ProjectId => Read("PROJECT");

    public static string TokenHost => Read("TOKEN_HOST");

    public static string PlayerHost => Read("PLAYER_HOST");

    public static ServiceAccountData Account => new(Read("KEY_ID"), Read("SECRET_KEY"));

    private static string Read(string name) => Environment.GetEnvironmentVariable("GAME_SERVICES_" + name) ?? "";
}

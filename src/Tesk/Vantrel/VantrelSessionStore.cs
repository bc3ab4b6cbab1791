using Engine.Frames;

namespace Tesk.Vantrel;

/// <summary>Who the player is for the maker's own service. It is never saved.</summary>
public static class VantrelSessionStore
{
    static VantrelSessionStore() => GameLoop.Ended += static () => (Token, UserId) = (null, null);

    public static string? Token { get; set; }

    public static string? UserId { get; set; }
}

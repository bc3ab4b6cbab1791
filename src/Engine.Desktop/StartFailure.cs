namespace Engine.Desktop;

/// <summary>Why the game cannot start or go on here, in words for the player: what is wrong and the way out.</summary>
public sealed class StartFailure(string message) : Exception(message);

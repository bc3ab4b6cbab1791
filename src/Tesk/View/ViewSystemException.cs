namespace Tesk.View;

/// <summary>Something went wrong while a screen or window was brought up.</summary>
public class ViewSystemException(string message) : Exception(message);

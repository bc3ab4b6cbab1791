namespace Tesk.Utils;

/// <summary>Marks what starts the library of the web page that carries the game.</summary>
public interface IWebGLInitializer;

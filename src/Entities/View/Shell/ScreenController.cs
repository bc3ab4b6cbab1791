using Tesk.View.Screens;

namespace Entities.View.Shell;

/// <summary>The controller at the root of every screen of the game.</summary>
public class ScreenController : BaseScreenController;

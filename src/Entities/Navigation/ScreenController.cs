using Tesk.View.Screens;

namespace Entities.Navigation;

/// <summary>The controller at the root of every screen of the game.</summary>
public class ScreenController : BaseScreenController;

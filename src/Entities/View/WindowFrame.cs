using Engine.Objects;
using Engine.Text;
using Tesk.View.Windows;

namespace Entities.View;

/// <summary>A window that is being built: its controller and the places for what it holds.</summary>
/// <param name="Body">A column; each piece in it is as wide as the window allows.</param>
/// <param name="CloseButton">Null when the window has none.</param>
public sealed record WindowFrame<T>(T Controller, Label Title, SceneObject Body, GameButton? CloseButton) where T : BaseWindowController;

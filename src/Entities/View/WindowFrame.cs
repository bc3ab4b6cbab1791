using Engine.Objects;
using Engine.Text;

namespace Entities.View;

/// <summary>The places of a window that is being built.</summary>
/// <param name="Body">A column; each piece in it is as wide as the window allows.</param>
public sealed record WindowFrame(Label Title, SceneObject Body);

using Engine.Assets;
using Engine.Objects;
using Tesk.View.Windows;

namespace Entities.View;

/// <summary>The window service of this game.</summary>
public static class WindowService
{
    public static readonly Template<WindowManager> Template = new("Services/Windows", static () =>
        new SceneObject("Windows").Add(new WindowManager { _ErrorMessageWindowDefinition = Assets.Load<WindowDefinition>("windows/error") }));
}

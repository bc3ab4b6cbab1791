using Engine.Assets;
using Engine.Objects;
using Tesk.View;
using Tesk.View.Windows;

namespace Entities.View;

/// <summary>The window service of this game.</summary>
public static class WindowService
{
    public static readonly Template<WindowManager> Template = new("Services/Windows", static () =>
    {
        var root = new SceneObject("Windows");
        root.Add(new LowMemoryDetectionForPreload());
        return root.Add(new WindowManager { _ErrorMessageWindowDefinition = Assets.Load<WindowDefinition>("windows/error") });
    });
}

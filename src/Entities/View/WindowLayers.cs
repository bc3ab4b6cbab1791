using Engine.Assets;
using Engine.Objects;
using Engine.Ui;
using Tesk.View.Windows;

namespace Entities.View;

/// <summary>The window service with its three canvases over the screens.</summary>
public static class WindowLayers
{
    private const int BOTTOM_ORDER = 100;
    private const int WINDOWS_ORDER = 200;
    private const int TOP_ORDER = 300;

    public static readonly Template<WindowManager> Template = new("Services/Windows", () =>
    {
        var root = new SceneObject("Windows");
        var top = AddLayer(root, "TopUI", TOP_ORDER);
        return root.Add(new WindowManager
        {
            _TopUI = top,
            _MainUI = AddLayer(root, "MainUI", WINDOWS_ORDER),
            _BottomUI = AddLayer(root, "BottomUI", BOTTOM_ORDER),
            _WindowPositionTranslator = top.Object.Add(new WindowPositionTranslator()),
            _ErrorMessageWindowDefinition = Assets.Load<WindowDefinition>("windows/error"),
        });
    });

    private static RectTransform AddLayer(SceneObject root, string name, int order)
    {
        var layer = new SceneObject(name, root, isRectangle: true);
        layer.Add(new Canvas { SortOrder = order });
        return layer.Rectangle;
    }
}

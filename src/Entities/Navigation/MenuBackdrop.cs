using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Entities.Level;
using Entities.Level.Templates;
using Tesk.Core.ExtensionMethods;
using Tesk.Utils.VisualPresets;
using Tesk.View;

namespace Entities.Navigation;

/// <summary>Shows the objects far below the battles of a place behind a menu.</summary>
public sealed class MenuBackdrop : AViewBehaviour
{
    /// <summary>The parent of the objects. It is only active while the menu is shown.</summary>
    public required SceneObject _Root;

    private Template<Backdrop>? _template;
    private Backdrop? _backdrop;

    public static MenuBackdrop AddTo(Camera camera)
    {
        var root = new SceneObject("Backdrop");
        root.SetParent(camera.Object);
        root.SetActive(false);
        return camera.Object.Add(new MenuBackdrop { _Root = root });
    }

    /// <returns>Null if there are no objects at this place.</returns>
    public static Backdrop? Create(VisualPresetBundle? place, SceneObject parent)
    {
        var backdrop = BattleLook.GetBackdrop(place)?.Create(parent);
        if (backdrop?._HomeCenter is { } center)
            backdrop._Center = center;

        return backdrop;
    }

    /// <param name="opacity">0 to 1.</param>
    /// <param name="offset">How far the objects have moved to the right.</param>
    public void Show(VisualPresetBundle? place, float opacity = 1, float offset = 0)
    {
        var template = BattleLook.GetBackdrop(place);
        if (template != _template)
        {
            _Root.Transform.DestroyChildren();
            _template = template;
            _backdrop = Create(place, _Root);
        }

        _Root.Transform.Position = new Vector3(offset, 0, 0);
        _backdrop?.SetOpacity(opacity);
    }

    protected override void OnShow() => _Root.SetActive(true);

    protected override void OnHide() => _Root.SetActive(false);
}

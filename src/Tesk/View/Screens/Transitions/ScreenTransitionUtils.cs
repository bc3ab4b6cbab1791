using Engine.Objects;
using Engine.Ui;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Tesk.View.Screens.Transitions;

/// <summary>The graphics that cover the screen during a change: over the screen, beneath the windows.</summary>
public static class ScreenTransitionUtils
{
    public static Image GetOrCreateImage() => GetOrCreate<Image>("ScreenTransitionImage");

    public static RawImage GetOrCreateRawImage() => GetOrCreate<RawImage>("ScreenTransitionRawImage");

    private static T GetOrCreate<T>(string name) where T : Graphic, new()
    {
        var layer = AGame.Service<WindowManager>()?.BottomUI.Object
            ?? throw new ViewSystemException("A transition needs the window service, on whose lowest layer it draws.");
        var cover = layer.FindByPath(name)?.Find<T>();
        if (cover is null)
        {
            cover = new SceneObject(name, layer).Add(new T { Enabled = false });
            cover.Rectangle.Fill();
        }

        cover.Object.MoveToFront();
        return cover;
    }
}

using Tesk.Core.GlobalManager;
using Tesk.Utils.Positions;

namespace Tesk.View.Windows;

/// <summary>Turns places of the screen into places on the window layers, for whoever asks.</summary>
public sealed class WindowPositionTranslator : CanvasPositionTranslator
{
    protected override void OnCreate()
    {
        base.OnCreate();
        if (!AGame.IsServiceRegisteredWith(this))
            AGame.RegisterService(this);
    }

    protected override void OnDispose()
    {
        if (AGame.IsServiceRegisteredWith(this))
            AGame.UnregisterService(this);

        base.OnDispose();
    }
}

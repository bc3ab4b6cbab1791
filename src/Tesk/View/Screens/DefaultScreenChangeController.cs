using Engine.Frames;

namespace Tesk.View.Screens;

/// <summary>Changes screens from one frame to the next.</summary>
public sealed class DefaultScreenChangeController(ScreenManager screenManager) : AScreenChangeController(screenManager)
{
    /// <summary>Frames between the end of the load and the first sight of the new screen.</summary>
    public int LoadDelay { get; set; } = 2;

    public override async Task Run(IScreenDefinition screenDefinition, IReadOnlyList<object?> parameters)
    {
        InitializeController(screenDefinition);
        NotifyActiveScreenOfClosing();
        if (await Load())
            await Wait.Frames(LoadDelay);

        if (!CheckNewScreenValid())
            return;

        InitializeNewScreen(parameters);
        DispatchScreenChangingSignal();
        UnloadOldScreen();
        ActivateNewScreen();
    }
}

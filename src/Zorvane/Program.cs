using Engine.Desktop;

namespace Zorvane;

internal static class Program
{
    private static int Main(string[] options) => Launcher.Run(() =>
    {
        using var window = new GameWindow(new WindowSettings("Zorvane").With(options));
        window.Play(() => { });
        return 0;
    });
}

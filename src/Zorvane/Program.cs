using Engine.Desktop;

namespace Zorvane;

internal static class Program
{
    private static int Main(string[] options)
    {
        try
        {
            using var window = new GameWindow(new WindowSettings("Zorvane").With(options));
            window.Play(() => { });
            return 0;
        }
        catch (StartFailure failure)
        {
            Console.Error.WriteLine(failure.Message);
            return 1;
        }
    }
}

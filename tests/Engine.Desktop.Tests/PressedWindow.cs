using System.Numerics;
using Engine.Frames;
using Engine.Input;
using Testing;

namespace Engine.Desktop.Tests;

/// <summary>A program with the window that players get. It has the pointer of the desktop press some places in it, and tells what the game counts.</summary>
internal static class PressedWindow
{
    public const string ALL_RIGHT = "All places count where they are.";

    /// <summary>The window may still find its size when the first press comes, and a loaded machine takes its time.</summary>
    private const int TRIES = 20;

    private static readonly Vector2[] Places = [new(.1f, .05f), new(.5f, .5f), new(.9f, .95f)];

    private static void Main()
    {
        using var window = new GameWindow(new WindowSettings("Pressed"));
        using var pointer = new SystemPointer();
        window.PlayUntilEnd(async () => Console.WriteLine(await FindFault(pointer) ?? ALL_RIGHT));
    }

    private static async Task<string?> FindFault(ScriptedPointer pointer)
    {
        foreach (var place in Places)
        {
            string? fault = "";
            for (int i = 0; i < TRIES && fault is not null; i++)
                fault = await Press(pointer, Screen.Size * place);

            if (fault is not null)
                return fault;
        }

        return null;
    }

    /// <returns>Null when it counts there.</returns>
    private static async Task<string?> Press(ScriptedPointer pointer, Vector2 place)
    {
        const double PATIENCE_SECONDS = 1;
        const float ROUNDING = 2;
        double end = Time.UnscaledNow + PATIENCE_SECONDS;
        pointer.Press(place);
        await Wait.Until(() => IsCounted() || Time.UnscaledNow > end);
        string? fault = IsCounted() ? null : $"In a window of {Screen.Size}, {place} is pressed and {Pointers.Primary.Position} is counted.";
        pointer.Release();
        await Wait.Until(static () => !Pointers.IsAnyDown);
        return fault;

        bool IsCounted() => Pointers.FindPressed(Pointers.LEFT) is { } pressed && Vector2.Distance(pressed.Position, place) < ROUNDING;
    }
}

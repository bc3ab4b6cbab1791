using Engine.Drawing;
using Engine.Frames;

namespace Scenes;

/// <summary>Where a scene is played.</summary>
public interface IStage
{
    /// <summary>Called before each step.</summary>
    Task Announce(string step);

    /// <summary>Called where the scene wants a picture.</summary>
    void Keep(string pictureName);
}

/// <summary>In front of a person: steps are named and come slowly.</summary>
internal sealed class SlowStage : IStage
{
    public async Task Announce(string step)
    {
        const double PAUSE_SECONDS = .6;
        Console.WriteLine(step);
        await Wait.Seconds(PAUSE_SECONDS, unscaled: true);
    }

    public void Keep(string pictureName)
    {
    }
}

/// <summary>Takes the pictures of a scene into a folder.</summary>
internal sealed class PictureStage(string folder) : IStage
{
    public Task Announce(string step) => Task.CompletedTask;

    public void Keep(string pictureName)
    {
        string file = Path.Combine(folder, pictureName + ".png");
        PictureFile.SaveScreen(file);
        Console.WriteLine(file);
    }
}

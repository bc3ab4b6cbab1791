using Engine.Drawing;

namespace Scenes;

/// <summary>Where a scene is played.</summary>
public interface IStage
{
    /// <summary>Whether somebody looks at a moment, for as long as he likes.</summary>
    bool StandsStill => false;

    /// <summary>Called before each step.</summary>
    Task Announce(string step);

    /// <summary>Called where the scene wants a picture.</summary>
    void Keep(string pictureName);

    /// <summary>Called when a check of the scene does not hold.</summary>
    void Refuse(string fault) => throw new InvalidOperationException(fault);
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

namespace Tesk.Tutorials;

/// <summary>Something that a tutorial does to the game.</summary>
public abstract class ATutorialAction
{
    public abstract void Execute();
}

namespace Tesk.Core.GlobalManager;

/// <summary>The least root object, for programs that keep no record of their starts.</summary>
public sealed class DefaultGame : AGame
{
    public override bool UseKeepAcrossScenes => true;

    public override bool IsFirstOpenInCurrentVersion()
    {
        Debug.LogError("'IsFirstOpenInCurrentVersion' not implemented!");
        return false;
    }

    public override bool IsFirstOpen()
    {
        Debug.LogError("'IsFirstOpen' not implemented!");
        return false;
    }
}

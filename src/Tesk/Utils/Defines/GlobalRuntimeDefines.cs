using Tesk.Data;

namespace Tesk.Utils.Defines;

/// <summary>Names that switch features of the game on or off by data.</summary>
public sealed class GlobalRuntimeDefines : AGlobalDataObject<GlobalRuntimeDefines>
{
    public List<string> _CurrentDefines = [];

    public static List<string> CurrentDefines => Instance._CurrentDefines;
}

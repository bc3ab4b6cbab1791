using Tesk.Data;

namespace Tesk.Utils.Defines;

/// <summary>For settings that look at the defines again when they change.</summary>
public interface IRuntimeDefineRefreshable;

/// <summary>Names that switch features of the game on or off by data.</summary>
public sealed class GlobalRuntimeDefines : AGlobalDataObject<GlobalRuntimeDefines>, IRuntimeDefineRefreshable
{
    public List<string> _CurrentDefines = [];

    public static List<string> CurrentDefines => Instance._CurrentDefines;
}

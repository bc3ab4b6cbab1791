namespace Tesk.Utils.Defines;

/// <summary>Asks whether the symbols of a build break any of the conditions set for it.</summary>
public static class RuntimeDefineUtils
{
    /// <summary>True as soon as one condition is not met. Conditions without a symbol do not count.</summary>
    public static bool ResolveState(
        IEnumerable<ScriptingDefineCondition>? conditions, IReadOnlyCollection<string> currentDefines) =>
        conditions?.Any(condition =>
            !string.IsNullOrWhiteSpace(condition.Define) && currentDefines.Contains(condition.Define) == condition.Invert) == true;
}

namespace Tesk.Utils.Defines;

/// <summary>A build symbol that must be there, or must not.</summary>
public readonly record struct ScriptingDefineCondition(string Define, bool Invert = false);

namespace Tesk.Core.Logging;

/// <summary>Whether a line in the log also lists the calls that led to it, as it does unless told otherwise.</summary>
public enum LogOption
{
    None,
    NoStacktrace,
}

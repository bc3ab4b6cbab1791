namespace Tesk.Loader;

/// <summary>One step of the start-up failed; the inner exception says why.</summary>
public sealed class LoadItemException(string itemID, Exception reason)
    : Exception($"The load item '{itemID}' failed: {reason.Message}", reason);

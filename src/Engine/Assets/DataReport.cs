namespace Engine.Assets;

/// <summary>Everything that is wrong with the content, collected so that all of it can be mended at once.</summary>
public sealed class DataReport
{
    private readonly List<string> _faults = [];

    public IReadOnlyList<string> Faults => _faults;

    /// <summary>The asset that is being looked at.</summary>
    public string Asset { get; set; } = "";

    public void Add(string field, string reason) => _faults.Add($"{Asset}: {field}: {reason}");

    public void Require(bool holds, string field, string reason)
    {
        if (!holds)
            Add(field, reason);
    }
}

namespace Engine.Assets;

/// <summary>
/// Everything that is wrong with the content, collected so that all of it can be mended at once. Each fault is told once:
/// what only follows from a value that could not be read is left out.
/// </summary>
public sealed class DataReport
{
    private readonly List<string> _faults = [];
    private readonly HashSet<(string Asset, string Field)> _unread = [];

    public IReadOnlyList<string> Faults => _faults;

    /// <summary>The asset that is being looked at.</summary>
    public string Asset { get; set; } = "";

    /// <param name="field">A field, or the path to one inside it: "_Waves[2]._Enemies".</param>
    public void Add(string field, string reason)
    {
        if (field.Length == 0 || !_unread.Any(place => place.Asset == Asset && (IsWithin(place.Field, field) || IsWithin(field, place.Field))))
            Write(field, reason, AssetLines.Find(Asset, field));
    }

    public void Require(bool holds, string field, string reason)
    {
        if (!holds)
            Add(field, reason);
    }

    /// <summary>Whether something in the asset could not be read, so that its rules may find more than is wrong.</summary>
    internal bool IsIncomplete(string asset) => _unread.Any(place => place.Asset == asset);

    /// <summary>A value that could not be read.</summary>
    /// <param name="reason">Empty when the cause lies in another asset, which is told there.</param>
    /// <param name="line">0 when the field says it.</param>
    internal void AddUnread(string field, string reason, int line = 0)
    {
        _unread.Add((Asset, field));
        if (reason.Length > 0)
            Write(field, reason, line > 0 ? line : AssetLines.Find(Asset, field));
    }

    private static bool IsWithin(string path, string outer) =>
        path.StartsWith(outer, StringComparison.Ordinal) && (path.Length == outer.Length || path[outer.Length] is '.' or '[');

    private void Write(string field, string reason, int line)
    {
        string place = line > 0 ? $"content/{Asset}.json:{line}" : Asset;
        string fault = field.Length > 0 ? $"{place}: {field}: {reason}" : $"{place}: {reason}";
        if (!_faults.Contains(fault))
            _faults.Add(fault);
    }
}

using Engine.Assets;

namespace Tesk.DataStructures.DataAssetIDs;

/// <summary>An asset whose only use is to be different from the others.</summary>
public abstract class DataAssetID : DataAsset;

public abstract class DataAssetIDCollection<T> : DataAsset where T : DataAssetID
{
    public List<T> _Collection = [];

    public IReadOnlyList<T> Collection => _Collection;
}

using Engine.Assets;

namespace Tesk.DataStructures.DataAssetIDs;

/// <summary>An asset whose only use is to be different from the others.</summary>
public abstract class DataAssetID : DataAsset;

/// <summary>The ids that belong together, such as all states of one view.</summary>
public abstract class DataAssetIDCollection<T> : DataAsset where T : DataAssetID
{
    public List<T> _Collection = [];

    public IReadOnlyList<T> Collection => _Collection;
}

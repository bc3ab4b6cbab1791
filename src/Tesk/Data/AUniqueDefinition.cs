using Tesk.Core.Data;

namespace Tesk.Data;

/// <summary>Data that a list of definitions can find by its id.</summary>
public interface IUniqueDefinition
{
    string UniqueID { get; }
}

/// <summary>A definition with a name of its own. Without an authored one it is the asset's.</summary>
public abstract class AUniqueDefinition : EnhancedDataAsset, IUniqueDefinition
{
    public string _UniqueID = "";

    public virtual string UniqueID => _UniqueID.Length > 0 ? _UniqueID : name;
}

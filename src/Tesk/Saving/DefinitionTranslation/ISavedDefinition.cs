using Tesk.Core;
using Tesk.Core.Data;
using Tesk.Data;

namespace Tesk.Saving.DefinitionTranslation;

/// <summary>A definition that saves and remote data name by a stable id.</summary>
public interface ISavedDefinition : IUniqueDefinition, IValid
{
    string SaveID { get; set; }

    /// <summary>Makes this the placeholder of a definition that the game no longer has.</summary>
    void Invalidate(string saveID);
}

/// <summary>Knows whether it is a placeholder and leaves to each kind where its ids come from.</summary>
public abstract class ASavedDefinition : EnhancedDataAsset, ISavedDefinition
{
    /// <summary>False only for a placeholder.</summary>
    public virtual bool IsValid { get; private set; } = true;

    public abstract string SaveID { get; set; }

    public abstract string UniqueID { get; }

    public virtual void Invalidate(string saveID)
    {
        SaveID = saveID;
        IsValid = false;
    }

    public override string ToString() => $"{name} [{SaveID}]";
}

using Newtonsoft.Json;

namespace Tesk.Saving.DefinitionTranslation;

/// <summary>
/// The usual definition: one id serves saves and everybody else. Without an authored one it is the asset's name.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class SavedDefinition : ASavedDefinition
{
    public string _UniqueID = "";

    public override string SaveID
    {
        get => _UniqueID.Length > 0 ? _UniqueID : name;
        set => _UniqueID = value;
    }

    public override string UniqueID => SaveID;
}

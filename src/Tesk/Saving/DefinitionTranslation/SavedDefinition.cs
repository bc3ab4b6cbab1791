using Engine.Assets;
using Engine.Localization;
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

    /// <summary>For texts that are found by the definition's id, so that no field of it names them.</summary>
    protected static void RequireText(DataReport report, string table, string entry, string fault) =>
        report.Require(TextTables.Find(table, entry) is not null, "", $"{fault}; write it as '{entry}' in content/texts/{table}.*.json");
}

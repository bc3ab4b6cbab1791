using System.Diagnostics.CodeAnalysis;
using Engine.Signals;
using Newtonsoft.Json;
using Tesk.Saving.DefinitionTranslation;
using Tesk.Seasonality.SaveData;
using Tesk.Seasonality.Season;
using Tesk.Serialization;

namespace Tesk.Seasonality.Modules;

/// <summary>A piece of a season that does its work. Definitions hold templates; each season runs copies.</summary>
[JsonObject(MemberSerialization.OptIn)]
public abstract class ASeasonModule
{
    public abstract string UniqueID { get; }

    /// <summary>Lower ones begin first.</summary>
    public virtual int InitPriority => 0;

    public virtual bool IsActive => true;

    /// <summary>Null for a template.</summary>
    public SeasonInstance? ParentSeason { get; private set; }

    public Signal<SeasonInstance?, ASeasonModule> StateChanged { get; } = new();

    public void SetParentSeason(SeasonInstance season) => ParentSeason = season;

    /// <summary>The season knows its state by then, and told the module of it.</summary>
    public virtual void Initialize()
    {
    }

    public virtual void Terminate()
    {
    }

    public virtual void OnSeasonStateChanged(SeasonState state)
    {
    }

    /// <summary>Names the services that the module needs when it begins.</summary>
    public virtual void PopulateDependencies(HashSet<Type> dependencies)
    {
    }

    public void DispatchStateChanged() => StateChanged.Dispatch(ParentSeason, this);

    public bool HasModule<T>(Func<T, bool>? filter = null) where T : class => ParentSeason?.HasModule(filter) == true;

    public bool TryGetModule<T>([NotNullWhen(true)] out T? module, Func<T, bool>? filter = null) where T : class
    {
        module = null;
        return ParentSeason?.TryGetModule(out module, filter) == true;
    }

    public bool TryGetModule<T>(SeasonModuleID? id, [NotNullWhen(true)] out T? module) where T : UniqueSeasonModule
    {
        module = null;
        return ParentSeason?.TryGetModule(id, out module) == true;
    }
}

/// <summary>Names a module that others look for, whichever season it is in.</summary>
public sealed class SeasonModuleID : SavedDefinition;

/// <summary>The list of all names that modules can have.</summary>
public sealed class SeasonModuleIDTranslator : ADefinitionsTranslator<SeasonModuleID, SeasonModuleIDTranslator>;

/// <summary>A module with a name of its own, under which it can save.</summary>
[JsonTypeName("UniqueSeasonModule")]
public class UniqueSeasonModule : ASeasonModule
{
    [JsonProperty("ID")]
    public SeasonModuleID? _ID;

    public SeasonModuleID? SeasonModuleID => _ID;

    public override string UniqueID => _ID?.UniqueID ?? "UNDEFINED";

    /// <returns>Null for a template.</returns>
    public T? GetOrCreateSaveData<T>() where T : ASeasonModuleSaveData, new()
    {
        if (ParentSeason is not null)
            return ParentSeason.GetOrCreateModuleData<T>(_ID!.SaveID);

        Debug.LogError("Parent season is null, cannot get save data. Maybe the module is not initialized yet?");
        return null;
    }
}

using Engine.Objects;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tesk.RemoteData.DataParsing;

namespace Tesk.RemoteData;

/// <summary>How far a source has come with its values.</summary>
public enum FetchState
{
    Initial = 0,
    Fetching = 1,
    Successful = 2,
    Failed = 3,
}

/// <summary>A source of values that replace those of the game's own data.</summary>
public interface IRemoteDataProvider
{
    /// <summary>Null before something has come.</summary>
    IRemoteDataBundle? RemoteDataBundle { get; }

    FetchState FetchState { get; }

    /// <summary>Whether it has come to an end, good or bad.</summary>
    bool IsLoaded { get; }

    Task LoadRoutine();

    bool TryGetLoadResult(out FetchState fetchState, out IRemoteDataBundle? resultBundle);
}

/// <summary>A source that stands below the remote data manager.</summary>
public abstract class ARemoteDataProvider : Component, IRemoteDataProvider
{
    private const string DEBUG_OVERRIDES = "debug_overrides";
    private const string TEST_ENDING = "_TEST";

    public virtual IRemoteDataBundle? RemoteDataBundle { get; private set; }

    public virtual FetchState FetchState { get; protected set; }

    public virtual bool IsLoaded => FetchState is FetchState.Successful or FetchState.Failed;

    /// <summary>Overrides await this one first.</summary>
    public virtual Task LoadRoutine()
    {
        FetchState = FetchState.Fetching;
        return Task.CompletedTask;
    }

    public virtual bool TryGetLoadResult(out FetchState fetchState, out IRemoteDataBundle? resultBundle)
    {
        (fetchState, resultBundle) = (FetchState, RemoteDataBundle);
        return IsLoaded;
    }

    public virtual void PopulateDependencies(HashSet<Type> dependencies)
    {
    }

    /// <summary>For developers: a test value beats a debug value, and both beat the one for everybody.</summary>
    protected static void ApplyDebugOverrides(IRemoteDataBundle bundle)
    {
        var entries = bundle.DataEntries;
        if (entries.TryGetValue(DEBUG_OVERRIDES, out string? overrides))
        {
            foreach (var (key, value) in JObject.Parse(overrides))
                entries[key] = value!.ToString(Formatting.None);
        }

        foreach (string key in entries.Keys.Where(static key => key.EndsWith(TEST_ENDING, StringComparison.Ordinal)).ToArray())
            entries[key[..^TEST_ENDING.Length]] = entries[key];
    }

    protected void SetRemoteDataBundle(IRemoteDataBundle? bundle) => RemoteDataBundle = bundle;
}

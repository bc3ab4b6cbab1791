using System.Diagnostics.CodeAnalysis;
using Engine.Assets;
using Engine.Objects;
using Tesk.Core.GlobalManager;
using Tesk.Loader;
using Tesk.Saving.DefinitionTranslation;

namespace Tesk.Adverts.AdInMoAds;

/// <summary>Adverts that hang in the world of a game. Their network is not part of this build.</summary>
public class AdInMoManagerLoader : ALoadableServiceManager<AdInMoManagerLoader>
{
    public ITemplate? _AdInMoTemplate;
    public bool _SendNonAdInMoPurchaseEvents = true;

    public virtual void CallbackPauseGame() => (AGame.Service<IAds>() as BaseAdsManager)?.MuteSoundsAndMusic();

    public virtual void CallbackResumeGame() => (AGame.Service<IAds>() as BaseAdsManager)?.UnmuteSoundsAndMusic();

    protected override Task LoadRoutine(Action<float> progressCallback) => Task.CompletedTask;
}

/// <summary>How the network knows the game and each of its places in the world.</summary>
public sealed class AdInMoAdsGlobalData : DataAsset
{
    /// <summary>A setting without a value of its own.</summary>
    public string _GameKey = "";
    public AdInMoPlacementsDictionary _PlacementsDictionary = new();
}

/// <summary>One place in the world.</summary>
public sealed class AdInMoPlacementReference : SavedDefinition;

/// <summary>The list of all places in the world.</summary>
public sealed class AdInMoPlacementReferenceTranslator : ADefinitionsTranslator<AdInMoPlacementReference, AdInMoPlacementReferenceTranslator>;

/// <summary>How the network calls the places.</summary>
public sealed class AdInMoPlacementsDictionary
{
    public List<Entry> _Entries = [];

    public bool TryGetPlacementKey(AdInMoPlacementReference? placement, [NotNullWhen(true)] out string? key)
    {
        key = placement is null ? null : _Entries.Find(entry => entry.Placement == placement)?.PlacementKey;
        return key is not null;
    }

    public void OverrideFrom(AdInMoPlacementsDictionary? other) => _Entries = [.. other?._Entries ?? []];

    public sealed class Entry
    {
        public AdInMoPlacementReference? _Placement;
        public string _PlacementKey = "";

        public AdInMoPlacementReference? Placement
        {
            get => _Placement;
            set => _Placement = value;
        }

        public string PlacementKey
        {
            get => _PlacementKey;
            set => _PlacementKey = value;
        }
    }
}

public sealed class AdinmoControls : Component;

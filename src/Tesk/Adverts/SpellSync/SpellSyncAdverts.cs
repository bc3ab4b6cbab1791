using Engine.Objects;

namespace Tesk.Adverts.SpellSync;

/// <summary>A web portal as a source of adverts. The formats below only keep their place on its object: none ever has an advert.</summary>
public sealed class SpellSyncAdverts : AWebPortalAdverts;

public sealed class SpellSyncRewardedVideoAds : Component;

public sealed class SpellSyncInterstitialAds : Component;

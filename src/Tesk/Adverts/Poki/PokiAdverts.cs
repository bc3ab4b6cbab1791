using Engine.Objects;

namespace Tesk.Adverts.Poki;

/// <summary>A web portal as a source of adverts. The formats below only keep their place on its object: none ever has an advert.</summary>
public sealed class PokiAdverts : AWebPortalAdverts;

public sealed class PokiRewardedVideoAds : Component;

public sealed class PokiInterstitialAds : Component;

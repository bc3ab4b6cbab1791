using Engine.Objects;

namespace Tesk.Adverts.Lagged;

/// <summary>A web portal as a source of adverts. The formats below only keep their place on its object: none ever has an advert.</summary>
public sealed class LaggedAdverts : AAdverts;

public sealed class LaggedRewardedVideoAds : Component;

public sealed class LaggedInterstitialAds : Component;

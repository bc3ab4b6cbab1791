using Engine.Objects;

namespace Tesk.Adverts.Lagged;

public sealed class LaggedAdverts : AAdverts;

public sealed class LaggedRewardedVideoAds : Component;

public sealed class LaggedInterstitialAds : Component;

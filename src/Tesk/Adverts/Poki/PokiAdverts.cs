using Engine.Objects;

namespace Tesk.Adverts.Poki;

public sealed class PokiAdverts : AWebPortalAdverts;

public sealed class PokiRewardedVideoAds : Component;

public sealed class PokiInterstitialAds : Component;

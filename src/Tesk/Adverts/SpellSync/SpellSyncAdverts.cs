using Engine.Objects;

namespace Tesk.Adverts.SpellSync;

public sealed class SpellSyncAdverts : AWebPortalAdverts;

public sealed class SpellSyncRewardedVideoAds : Component;

public sealed class SpellSyncInterstitialAds : Component;

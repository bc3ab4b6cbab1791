using System.Diagnostics.CodeAnalysis;
using Tesk.Core;

namespace Tesk.Rewards;

/// <summary>The one way in which the game grants rewards.</summary>
public interface IGlobalRewardClaimer : IService
{
    bool CanBeFullyClaimed(IRewardInstance? reward);

    /// <summary>Claims and shows the claim as the meta data says, or from the middle of the screen.</summary>
    /// <param name="requireClaimAll">Claims nothing when some part cannot be claimed.</param>
    bool TryClaim(IRewardInstance reward, IClaimMetaData? claimMetaData = null, bool requireClaimAll = false);

    /// <summary>The caller shows the claim later.</summary>
    bool TryClaimSilently(
        IRewardInstance reward,
        [NotNullWhen(true)] out ClaimResultContext? claimResultContext,
        bool requireClaimAll = false);

    void PerformVisualClaim(ClaimResultContext claimResultContext, VisualSourcePosition sourcePosition);

    void OpenClaimWindow(IClaimWindowContext windowContext);
}

/// <summary>How a claim is shown.</summary>
public interface IClaimMetaData
{
    Action? CallbackOnClaimWindowOpened { get; }
}

/// <summary>What the window that shows a claim is opened with.</summary>
public interface IClaimWindowContext
{
    IClaimMetaData? MetaData { get; }
}

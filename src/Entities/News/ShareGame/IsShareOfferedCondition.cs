using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.News.ShareGame;

/// <summary>Whether the player should be asked to share the game, which happens only once.</summary>
public sealed class IsShareOfferedCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Require<ShareGameManager>().IsReadyToShowAfterLevel;
}

using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.ShareGame;

/// <summary>Holds when the player should hear of sharing, once.</summary>
public sealed class IsShareOfferedCondition : ABoolCondition
{
    protected override bool GetValue() => AGame.Service<ShareGameManager>() is { IsReadyToShowAfterLevel: true };
}

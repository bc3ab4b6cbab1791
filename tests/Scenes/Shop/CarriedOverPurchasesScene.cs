using Engine.Assets;
using Entities.Rewards.Reveal;
using Tesk.Purchasing;

namespace Scenes.Shop;

/// <summary>A player continues with another game, and gets everything that was bought in the last one.</summary>
public sealed class CarriedOverPurchasesScene : AVisualScene
{
    protected override void Build()
    {
        StartGame();
        Step("continue with another game", static () => Assets.Load<PaidPurchasesVariable>("saves/paid-purchases").Merge(
            """{ "Products": { "1": "gems-450", "2": "pack-launch", "3": "pack-admiral", "4": "no-adverts", "5": "gems-80", "6": "first-purchase" } }"""));
        WaitUntil("a single window shows everything", static () => GameScenes.Current.FindFirst<ClaimWindowController>() is not null);
        WaitSeconds(4);
        Screenshot("all");
    }
}

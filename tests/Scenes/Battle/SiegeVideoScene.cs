using Engine.Frames;
using Engine.Objects;
using Entities.Battlefield;
using Players;
using Tesk.Core.GlobalManager;

namespace Scenes.Battle;

/// <summary>The video of the news about overlords. Save the screenshots to FOLDER, then make a file of them:</summary>
/// <code>
/// ffmpeg -framerate 30 -i FOLDER/siege-video-%03d.png -vf crop=540:341:0:110,scale=504:318 -c:v libvpx-vp9 -crf 36 -b:v 0 content/news/siege.webm
/// </code>
public sealed class SiegeVideoScene : AVisualScene
{
    private static readonly (string Id, int Tier, int Column, int Row)[] Towers =
    [
        ("twin-gun", 3, 3, 0), ("repair-node", 1, 2, 0), ("prism-laser", 2, 3, 1), ("twin-gun", 1, 1, 3), ("rocket-rack", 1, 2, 2),
        ("prism-laser", 1, 5, 2), ("rail-cannon", 2, 4, 3), ("shield-dome", 1, 1, 1), ("arc-sweeper", 1, 3, 3), ("storm-coil", 2, 1, 2),
        ("frost-horn", 1, 5, 3), ("hornet-nest", 2, 0, 3), ("metronome", 3, 4, 2), ("sun-lance", 1, 6, 1),
    ];

    protected override void Build()
    {
        var scene = GameScenes.Current.Active;
        var root = new SceneObject("Game");
        root.Add<DefaultGame>();
        scene.Add(root);
        var battle = new Skirmish(scene, Skirmish.CreateWave(("overlord", 1, 0, 0), ("dart", 6, 1, 5), ("lancer", 3, 2, 5)));
        BattlefieldBuilder.AddWorldUI(scene);
        Step("place towers", () =>
        {
            foreach (var (id, tier, column, row) in Towers)
                battle.PlaceTower(id, tier, column, row);
        });
        Step("fight", () => battle.Fight().Forget(nameof(SiegeVideoScene)));
        WaitSeconds(2);
        Record(9.3);
        Step("end", battle.Stop);
    }
}

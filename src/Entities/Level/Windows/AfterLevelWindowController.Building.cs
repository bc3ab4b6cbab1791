using System.Numerics;
using Engine.Drawing;
using Engine.Objects;
using Engine.Ui.Layout;
using Entities.Adverts;
using Entities.Rewards.Displays;
using Entities.Rewards.Reveal;
using Entities.View;
using Entities.WorldProgress.Stars;

namespace Entities.Level.Windows;

public sealed partial class AfterLevelWindowController
{
    public static readonly Template<AfterLevelWindowController> Template = new("Windows/AfterLevel", static () => Kit.FullWindow(Build, showsGame: true));

    private static AfterLevelWindowController Build(SceneObject backdrop, SceneObject room)
    {
        var rays = Kit.Box(room, "Rays").Add(new LightRays { Color = Color.Of(0x5A7AFF, .34f), CatchesPointer = false });
        (rays.Rectangle.AnchorMin, rays.Rectangle.AnchorMax) = (new Vector2(.5f, 1), new Vector2(.5f, 1));
        (rays.Rectangle.AnchoredPosition, rays.Rectangle.SizeDelta) = (new Vector2(0, -310), new Vector2(1300));
        var title = Kit.Title(room, "", 66, ChildAlignment.MiddleCenter).At(16, 136, 508, 84);
        var subtitle = Kit.Text(room, "", 19).At(24, 386, 492, 50);
        subtitle.OutlineWidth = null;
        var skull = Kit.Icon(room, "skull", 130).At(205, 244, 130, 130);
        var cup = Kit.Icon(room, "tab-challenges", 140).At(200, 236, 140, 140);
        var waves = Kit.Bar(room, "wave", 26).At(110, 440, 320, 28);

        var panel = Kit.Panel(room, PanelStyle.Plain, "Reward").At(16, 492, 508, 0).Object;
        panel.Add(new VerticalLayout { FillsWidth = true, Spacing = 8, Padding = new Padding(16, 12, 16, 18) });
        panel.Add(new ContentFitter { FitsWidth = false });
        Kit.Section(panel, "Level/Reward").Object.Add(new LayoutElement { MinHeight = 26 });
        var reward = RewardPlace.ForAll(panel);
        var reveal = panel.Add(new RewardSummaryRevealController { _EffectRoot = reward.Object });

        // The stars fly in over everything else.
        var stars = StarRating.Create(room).At(90, 236, 360, 140);
        var next = Kit.Button(room, "Level/Continue", ButtonColor.Green, ButtonSize.Large).At(90, 930, 360, 86);
        var bonus = GameVideoButton.Create(room, "Adverts/DoubleIt", "AfterLevelBonusReward");
        bonus.At(90, 836, 360, 82);
        var step = Kit.Box(room, "NextStep");
        var stepText = Kit.Text(step, "", 18).At(24, 1024, 492, 30);
        (stepText.OutlineWidth, stepText.Wraps, stepText.Shrinks) = (null, false, true);
        return new AfterLevelWindowController
        {
            _NextStep = step,
            _NextStepText = stepText,
            _NextStepButton = Kit.Button(step, "Level/TryAgain", ButtonColor.Green, ButtonSize.Large).At(232, 930, 278, 86),
            _Title = title,
            _Subtitle = subtitle,
            _VictoryOnly = [rays.Object, stars.Object],
            _DefeatOnly = [skull.Object, waves.Object],
            _Stars = stars,
            _Cup = cup.Object,
            _WaveProgress = waves,
            _RewardArea = panel,
            _RewardDisplay = reward,
            _RewardSummaryRevealController = reveal,
            _ContinueButton = next,
            _BonusVideoButton = bonus,
        };
    }
}

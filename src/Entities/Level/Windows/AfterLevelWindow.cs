using System.Globalization;
using System.Numerics;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Text;
using Engine.Tweening;
using Engine.Ui;
using Engine.Ui.Controls;
using Engine.Ui.Layout;
using Entities.Audio;
using Entities.Device;
using Entities.Level.LevelContext;
using Entities.Level.Saving;
using Entities.Rewards;
using Entities.Rewards.Displays;
using Entities.View;
using Tesk.Adverts.View;
using Tesk.Core.GlobalManager;
using Tesk.Localization;
using Tesk.Rewards;
using Tesk.View.Windows;

namespace Entities.Level.Windows;

/// <summary>How a run ended.</summary>
public sealed class AfterLevelWindowContext
{
    public RunResultType ResultType { get; init; }

    /// <summary>Of this run; the chests follow the best one.</summary>
    public int AchievedStars { get; init; }

    /// <summary>The player has it already.</summary>
    public required IRewardInstance Reward { get; init; }

    /// <summary>Empty when nothing is offered.</summary>
    public IRewardInstance VideoBonusReward { get; init; } = new EmptyRewardInstance();

    /// <summary>What is still to fly in when the window has closed.</summary>
    public ClaimResultContext? RewardClaimResultContext { get; set; }

    public required ALevelContext LevelContext { get; init; }

    public int WavesWon { get; init; }

    /// <summary>Closes the level; the window closes when it is done.</summary>
    public Func<Task>? DelayedCloseAction { get; init; }
}

/// <summary>Tells how a player did among all players.</summary>
public interface ISocialStatsProvider
{
    /// <returns>0 to 1.</returns>
    float GetBetterThanPercentageOfPlayersForWorld(int stageIndex);
}

/// <summary>Estimates the share from the stage alone.</summary>
public sealed class FakeSocialStatsProvider : ISocialStatsProvider
{
    public float GetBetterThanPercentageOfPlayersForWorld(int stageIndex) =>
        1 - Math.Max(MathF.Exp(Chance.Value / 10 - .35f * (stageIndex + 1)), .0001f);
}

/// <summary>Victory or defeat, the stars and the reward.</summary>
public sealed class AfterLevelWindowController : WindowController<AfterLevelWindowContext>
{
    public static readonly Template<AfterLevelWindowController> Template =
        new("Windows/AfterLevel", static () => Kit.Window("Level/Victory", Fill, hasCloseButton: false));

    public Label _Title = null!;
    public Label _Subtitle = null!;
    public Image[] _Stars = [];
    public RewardRow _RewardDisplay = null!;
    public Button _ContinueButton = null!;
    public VideoButton? _BonusVideoButton;

    private readonly ISocialStatsProvider _socialStats = new FakeSocialStatsProvider();
    private bool _isContinuing;

    public void Continue()
    {
        if (_isContinuing)
            return;

        _isContinuing = true;
        if (CurrentContext.DelayedCloseAction is { } close)
            CloseAfter(close()).Forget(nameof(AfterLevelWindowController));
        else
            CloseWindow();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _ContinueButton.Clicked.AddListener(Continue);
        _BonusVideoButton?.SignalVideoWatched.AddListener(OnVideoWatched);
    }

    protected override void PrepareToOpenWindow(AfterLevelWindowContext context)
    {
        _isContinuing = false;
        bool isVictory = context.ResultType == RunResultType.Win;
        _Title.Show(isVictory ? "Level/Victory" : "Level/Defeat");
        _Subtitle.Text = isVictory ? DescribeVictory(context) : DescribeDefeat(context);
        Vibrator.AndroidVibrate(isVictory ? [350, 150, 350, 150, 500] : [250, 100, 300], isVictory ? [255, 0, 255, 0, 255] : [255, 0, 255], cancel: true);
        _RewardDisplay.Show(context.Reward);
        SetAchievedStars(context);
    }

    private static AfterLevelWindowController Fill(WindowFrame frame)
    {
        var row = Kit.Row(frame.Body, 96, 14, sharesWidth: false);
        var stars = Enumerable.Range(0, LevelInstance.MAX_STARS).Select(index => Kit.Icon(row, "star-empty", index == 1 ? 92 : 74)).ToArray();
        var subtitle = Kit.Text(frame.Body, "", 18);
        subtitle.Object.Add(new LayoutElement { MinHeight = 28 });
        Kit.Section(frame.Body, "Level/Reward").Object.Add(new LayoutElement { MinHeight = 24 });
        var reward = RewardRow.Create(frame.Body);
        var next = Kit.Button(frame.Body, "Level/Continue", ButtonColor.Green, ButtonSize.Large);
        return new AfterLevelWindowController { _Title = frame.Title, _Subtitle = subtitle, _Stars = stars, _RewardDisplay = reward, _ContinueButton = next };
    }

    private static string DescribeDefeat(AfterLevelWindowContext context)
    {
        var text = new LocalizedTextField("Level", "WavesWon");
        text.SetVariable("count", context.WavesWon);
        return text.ToString();
    }

    private string DescribeVictory(AfterLevelWindowContext context)
    {
        if (context.LevelContext is not WorldLevelContext campaign)
            return "";

        float share = _socialStats.GetBetterThanPercentageOfPlayersForWorld(campaign.StageIndex);
        return string.Create(CultureInfo.InvariantCulture, $"Better than {share * 100:0.00}% of other players!");
    }

    private void SetAchievedStars(AfterLevelWindowContext context)
    {
        Tweens.Kill(this);
        for (int i = 0; i < _Stars.Length; i++)
        {
            var star = _Stars[i];
            bool isAchieved = i < context.AchievedStars;
            star.Sprite = Art.Sprite(isAchieved ? "icons/star" : "icons/star-empty");
            star.Transform.LocalScale = isAchieved ? new Vector3(.2f) : Vector3.One;
            if (isAchieved)
            {
                Tweens.To(() => star.Transform.LocalScale, scale => star.Transform.LocalScale = scale, Vector3.One, .4f)
                    .SetEase(Ease.OutBack).SetDelay(.35 + i * .25).SetUnscaled().SetTarget(this).OnStart(static () => Sfx.Play("SFX_StarGained"));
            }
        }
    }

    private async Task CloseAfter(Task close)
    {
        await close;
        CloseWindow();
    }

    private void OnVideoWatched()
    {
        var context = CurrentContext;
        if (context.VideoBonusReward.IsClaimed)
        {
            Debug.LogError("Attempted to claim already claimed double-reward!");
            return;
        }

        if (AGame.Service<IGlobalRewardClaimer>()?.TryClaimSilently(context.VideoBonusReward, out var claim, requireClaimAll: true) == true)
        {
            context.RewardClaimResultContext?.Merge(claim);
            _RewardDisplay.Show(context.VideoBonusReward);
        }

        _BonusVideoButton!.IsDisabled = true;
    }
}

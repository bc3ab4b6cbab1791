using System.Globalization;
using Engine.Drawing;
using Engine.Objects;
using Engine.Signals;
using Engine.Text;
using Engine.Ui;
using Engine.Ui.Controls;
using Entities.Rewards.Displays;
using Entities.View;
using Tesk.Rewards;

namespace Entities.Profile.View;

public enum ProfileLvlUpRewardState
{
    Locked = 0,
    AvailableToClaim = 1,
    Claimed = 2,
}

/// <summary>A level, what it brings, and whether it can be taken.</summary>
public sealed class ProfileLvlUpRewardRowDisplay : ListCell
{
    public const float HEIGHT = 124;

    private const float LOCKED_ALPHA = .55f;

    public static readonly Template<ProfileLvlUpRewardRowDisplay> Template = new("Rows/ProfileLevel", static () =>
    {
        var row = new SceneObject("Level", isRectangle: true);
        var well = Kit.Well(row).Object;
        var level = Kit.Value(well, "", 26);
        level.Color = Palette.Color("number");
        level.At(2, 40, 44, 44);
        var rewards = RewardPlace.ForAll(well);
        rewards.At(46, 8, 340, RewardCards.SMALL_HEIGHT);
        var claim = Kit.Button(well, "Home/Claim", ButtonColor.Green).At(390, 36, 80, 50);
        var mark = Kit.Icon(well, "lock", 30).At(412, 46, 32, 32);
        return row.Add(new ProfileLvlUpRewardRowDisplay { _Group = well.Add<CanvasGroup>(), _LevelText = level, _RewardDisplay = rewards, _ClaimButton = claim, _Mark = mark });
    });

    public required CanvasGroup _Group;
    public required RewardPlace _RewardDisplay;
    public required Label _LevelText;
    public required GameButton _ClaimButton;
    public required Image _Mark;

    public int Level { get; private set; }

    public Signal<ProfileLvlUpRewardRowDisplay> OnClaimButtonClickedSignal { get; } = new();

    public void SetData(int level, IRewardInstance reward, ProfileLvlUpRewardState state)
    {
        Level = level;
        _LevelText.Text = level.ToString(CultureInfo.InvariantCulture);
        _RewardDisplay.Show(reward);
        _ClaimButton.Object.SetActive(state == ProfileLvlUpRewardState.AvailableToClaim);
        _Mark.Enabled = state != ProfileLvlUpRewardState.AvailableToClaim;
        _Mark.Sprite = Art.Sprite(state == ProfileLvlUpRewardState.Claimed ? "icons/check" : "icons/lock");
        _Group.Alpha = state == ProfileLvlUpRewardState.Locked ? LOCKED_ALPHA : 1;
    }

    protected override void OnCreate() => _ClaimButton.Clicked.AddListener(TellClicked);

    protected override void OnDispose() => _ClaimButton.Clicked.RemoveListener(TellClicked);

    private void TellClicked() => OnClaimButtonClickedSignal.Dispatch(this);
}

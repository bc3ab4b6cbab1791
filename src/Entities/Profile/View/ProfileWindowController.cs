using System.Globalization;
using System.Numerics;
using Engine.Objects;
using Engine.Ui.Controls;
using Entities.Rewards.Claiming;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.Rewards;
using Tesk.View.Windows;

namespace Entities.Profile.View;

/// <summary>All levels that are near, each with its reward. Those reached are taken one by one.</summary>
public sealed class ProfileWindowController : WindowController, IListSource
{
    public static readonly Template<ProfileWindowController> Template = new("Windows/Profile", static () => Kit.Window("Home/Levels", Fill));

    private const int LEVELS_AHEAD = 10;
    private const int FIRST_LEVEL = 2;
    private const float LIST_HEIGHT = 640;

    public required RecyclingList _Scroller;
    public required Bar _LevelProgressBar;

    private ILevelableProfileManager _profileLevelManager = null!;

    int IListSource.CellCount => _profileLevelManager.Level + LEVELS_AHEAD;

    float IListSource.GetCellSize(int index) => ProfileLvlUpRewardRowDisplay.HEIGHT;

    ListCell IListSource.GetCell(RecyclingList list, int index)
    {
        var row = list.TakeCell(ProfileLvlUpRewardRowDisplay.Template);
        int level = index + FIRST_LEVEL;
        row.SetData(level, _profileLevelManager.GetRewardForLevelUp(level), StateOf(level));
        row.OnClaimButtonClickedSignal.AddListener(Claim);
        return row;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _profileLevelManager = AGame.Need<ILevelableProfileManager>();
        _Scroller.CellWillRecycle.AddListener(OnCellWillRecycle);
        _Scroller.Source = this;
    }

    protected override void PrepareToOpenWindow()
    {
        int experience = _profileLevelManager.CurrentExperience;
        int needed = _profileLevelManager.NextLevelRequiredExperience;
        _LevelProgressBar.Share = (float)experience / needed;
        _LevelProgressBar.Label.Text = string.Create(CultureInfo.InvariantCulture, $"{experience:N0}/{needed:N0}");
        ShowNextReward();
    }

    private static ProfileWindowController Fill(WindowFrame frame)
    {
        var progress = Kit.Row(frame.Body, 32, 10, sharesWidth: false);
        Kit.Icon(progress, "medal", 32);
        var bar = Kit.Bar(progress, "wave", 26).Sized(424, 26);
        var list = Kit.Box(frame.Body, "Levels");
        list.Rectangle.Place(new Vector2(.5f), Vector2.Zero, new Vector2(476, LIST_HEIGHT));
        list.Add(new ScrollView());
        return new ProfileWindowController { _Scroller = list.Add(new RecyclingList { Spacing = 8 }), _LevelProgressBar = bar };
    }

    private ProfileLvlUpRewardState StateOf(int level) =>
        _profileLevelManager.IsLvlUpRewardClaimed(level) ? ProfileLvlUpRewardState.Claimed
        : _profileLevelManager.IsLvlUpRewardClaimable(level) ? ProfileLvlUpRewardState.AvailableToClaim
        : ProfileLvlUpRewardState.Locked;

    private void OnCellWillRecycle(ListCell cell) => ((ProfileLvlUpRewardRowDisplay)cell).OnClaimButtonClickedSignal.RemoveListener(Claim);

    private void Claim(ProfileLvlUpRewardRowDisplay row)
    {
        if (_profileLevelManager.IsLvlUpRewardClaimable(row.Level) && _profileLevelManager.TryClaimNextLevel(new VisualSourcePosition(row.Transform)))
            ShowNextReward();
    }

    private void ShowNextReward()
    {
        _Scroller.Reload();
        _Scroller.JumpTo(Math.Max(0, _profileLevelManager.MaxLvlUpClaimedLevel - 1));
    }
}

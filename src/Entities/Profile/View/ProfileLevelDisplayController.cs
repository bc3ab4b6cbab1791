using System.Globalization;
using Engine.Assets;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.View;
using Tesk.View.Windows;
using Tesk.View.Windows.Util;

namespace Entities.Profile.View;

/// <summary>The player's level. A tap lists what the levels bring.</summary>
public sealed class ProfileLevelDisplayController : AViewBehaviour
{
    public required Label _LevelText;
    public required Image _RewardMark;

    private ILevelableProfileManager _levelableProfileManager = null!;

    /// <summary>The player's ship, 46 wide and high, with the level at its corner.</summary>
    public static ProfileLevelDisplayController Create(SceneObject parent)
    {
        var button = Kit.IconButton(parent, "game", ButtonColor.Blue, 46);
        button.Object.Name = "PlayerLevel";
        var hexagon = Kit.Icon(button.Object, "tier-hexagon:tier.2", 26).At(28, 24, 26, 28);
        var level = Kit.Value(hexagon.Object, "", 14);
        var mark = Kit.Dot(button.Object);
        button.Object.Add(new OpenWindowButton { _WindowDefinition = Assets.Load<WindowDefinition>("windows/profile") });
        return button.Object.Add(new ProfileLevelDisplayController { _LevelText = level, _RewardMark = mark });
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        _levelableProfileManager = AGame.Need<ILevelableProfileManager>();
    }

    protected override void OnShow()
    {
        base.OnShow();
        _levelableProfileManager.OnLevelChanged.AddListener(OnLevelChanged);
        _levelableProfileManager.RewardClaimed.AddListener(Refresh);
        Refresh();
    }

    protected override void OnHide()
    {
        _levelableProfileManager.OnLevelChanged.RemoveListener(OnLevelChanged);
        _levelableProfileManager.RewardClaimed.RemoveListener(Refresh);
        base.OnHide();
    }

    private void OnLevelChanged(int level) => Refresh();

    private void Refresh()
    {
        int level = _levelableProfileManager.Level;
        _LevelText.Text = level.ToString(CultureInfo.InvariantCulture);
        _RewardMark.Enabled = _levelableProfileManager.MaxLvlUpClaimedLevel < level;
    }
}

using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Engine.Objects;
using Engine.Ui.Controls;
using Entities.Economy;
using Entities.View;
using Entities.WorldProgress.Stars;
using Tesk.Core.ExtensionMethods;
using Tesk.Core.GlobalManager;

namespace Entities.WorldProgress.Selector;

public enum UnclaimedStarChestButtonNotificationMode
{
    BeforeCurrent = 0,
    AfterCurrent = 1,
}

/// <summary>Leads to a star chest that waits on another stage. It is hidden while there is none on its side.</summary>
public sealed class UnclaimedStarChestNotificationController : Component
{
    public required StageSelectorController _Selector;
    public required SceneObject _ActiveToggle;
    public required ChestPicture _Chest;
    public required Button _ShortcutButton;
    public UnclaimedStarChestButtonNotificationMode _Mode;

    public static void Create(SceneObject room, StageSelectorController selector, UnclaimedStarChestButtonNotificationMode mode)
    {
        const float SIZE = 72;
        bool isLeft = mode == UnclaimedStarChestButtonNotificationMode.BeforeCurrent;
        var root = Kit.Box(room, "Chests");
        root.Rectangle.Place(new Vector2(isLeft ? 0 : 1, 0), new Vector2(isLeft ? 18 : -18, 174), new Vector2(SIZE, 90));
        var view = Kit.Box(root, "View");
        var button = Kit.IconButton(view, "red-dot", ButtonColor.Grey, SIZE).At(0, 10, SIZE, 54);
        button._Content.Transform.DestroyChildren();
        var chest = Kit.Box(button._Content.Object, "Chest").At(6, -4, 60, 56).Add(new ChestPicture());
        Kit.Dot(button.Object);
        Kit.Text(view, "Home/Chests", 14).At(-10, 66, SIZE + 20, 22);
        root.Add(new UnclaimedStarChestNotificationController { _Selector = selector, _ActiveToggle = view, _Chest = chest, _ShortcutButton = button, _Mode = mode });
    }

    public void RefreshState()
    {
        bool isFound = TryGetFirstUnclaimedReward(out _, out var star);
        _ActiveToggle.SetActive(isFound);
        if (isFound)
            _Chest.Show(star!.ChestDefinition.Look, isOpen: false);
    }

    public bool TryGetFirstUnclaimedReward(out int stageIndex, [NotNullWhen(true)] out StarRequirementEntry? star)
    {
        (stageIndex, star) = (-1, null);
        if (AGame.Service<WorldManager>() is not { } world)
            return false;

        bool isBefore = _Mode == UnclaimedStarChestButtonNotificationMode.BeforeCurrent;
        int current = _Selector.CurrentItemIndex;
        foreach (var stage in world.UnlockedStageInstances.Where(stage => isBefore ? stage.StageIndex < current : stage.StageIndex > current))
        {
            if ((star = stage.UnclaimedStars.FirstOrDefault()) is null)
                continue;

            stageIndex = stage.StageIndex;
            return true;
        }

        return false;
    }

    protected override void OnCreate()
    {
        _Selector.CurrentItemChangedSignal.AddListener(RefreshState);
        _ShortcutButton.Clicked.AddListener(GoThere);
        RefreshState();
    }

    protected override void OnDispose()
    {
        _Selector.CurrentItemChangedSignal.RemoveListener(RefreshState);
        _ShortcutButton.Clicked.RemoveListener(GoThere);
    }

    private void GoThere()
    {
        if (TryGetFirstUnclaimedReward(out int stageIndex, out _))
            _Selector.ScrollToIndex(stageIndex);
    }
}

using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Controls;
using Entities.Authentication.View;

namespace Players;

/// <summary>Finds the buttons that players can see and press at the moment, except for the one that deletes the account.</summary>
public static class VisibleButtons
{
    private const float MIN_ALPHA = .5f;

    public static IReadOnlyList<Button> FindAll() => [.. Scenes.Current.FindAll<Button>().Where(IsPressable)];

    private static bool IsPressable(Button button)
    {
        if (!button.CanInteract || button.Object.Find<AccountDeletionButton>() is not null || !IsVisible(button))
            return false;

        var position = ScriptedPointer.GetPosition(button.Object);
        return Screen.SafeArea.Contains(position) && HitTest.Find(position).Object.FindHandler(PointerAction.Click) == button.Object;
    }

    private static bool IsVisible(Button button) => button.Object.FindAllInChildren<Graphic>().Exists(static graphic => graphic.GroupAlpha > MIN_ALPHA);
}

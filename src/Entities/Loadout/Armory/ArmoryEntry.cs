using Engine.Assets;
using Engine.Objects;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.CustomUI.Notifications;
using Tesk.View;
using Tesk.View.Windows;
using Tesk.View.Windows.Util;

namespace Entities.Loadout.Armory;

/// <summary>The button that opens the armory. It is hidden until the armory is unlocked.</summary>
public sealed class ArmoryEntry : AViewBehaviour
{
    public const float SIZE = 46;

    public required GameButton _Button;

    public static ArmoryEntry Create(SceneObject parent)
    {
        var root = Kit.Box(parent, "Armory");
        var button = Kit.IconButton(root, "armory", ButtonColor.Blue, SIZE);
        button.Object.Add(new OpenWindowButton { _WindowDefinition = Assets.Load<WindowDefinition>("windows/armory") });
        Kit.Badge(button.Object, Assets.Load<GlobalNotificationHolder>("badges/armory"));
        return root.Add(new ArmoryEntry { _Button = button });
    }

    protected override void OnShow()
    {
        base.OnShow();
        _Button.Object.SetActive(AGame.Require<ArmoryManager>().IsUnlocked);
    }
}

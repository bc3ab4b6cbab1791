using Entities.Navigation;
using Tesk.Conditions;

namespace Entities.Tutorials.Conditions;

/// <summary>A screen of the menus has opened to the player.</summary>
public sealed class IsScreenUnlockedCondition : ABoolCondition
{
    public NavigationScreenDefinition _ScreenDefinition = null!;

    protected override bool GetValue() => _ScreenDefinition.UnlockState;
}

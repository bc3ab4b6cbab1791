using Entities.Showcase;

namespace Scenes.Battle;

/// <summary>Ship, board and towers against enemies that come without end.</summary>
public sealed class BattlefieldScene : AVisualScene
{
    protected override void Build()
    {
        Engine.Objects.Scenes.Current.Create("Skirmish", Skirmish.Build);
        For(14);
        Screenshot("fight");
        For(6);
        Screenshot("later");
    }
}

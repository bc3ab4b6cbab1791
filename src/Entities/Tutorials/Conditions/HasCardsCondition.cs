using Engine.Objects;
using Entities.Level;
using Tesk.Conditions;
using Tesk.Core.GlobalManager;

namespace Entities.Tutorials.Conditions;

/// <summary>Whether the player has cards that haven't been used, or a reroll is about to bring new ones.</summary>
public sealed class HasCardsCondition : ABoolCondition
{
    protected override bool GetValue() =>
        AGame.Service<LevelManager>()?.LevelSceneHandler.OrNull() is { } field
        && (field.RerollController.IsBusy || field.DepotController.Towers.Any());
}

using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Entities.Artwork;
using Entities.Economy;
using Entities.View;
using Tesk.Rewards.Display;
using Tesk.Utils.VisualPresets;

namespace Entities.Rewards.Chests;

/// <summary>A closed chest and its name.</summary>
public sealed class ChestDisplay : Component
{
    public ChestPicture? _Picture;
    public Label? _NameText;
    public VisualSwitcherBundle? _VisualSwitcher;

    /// <summary>Takes the colour of the chest.</summary>
    public Tile? _Face;

    public ChestDefinition? ChestDefinition { get; private set; }

    public void SetChest(ChestDefinition chest)
    {
        ChestDefinition = chest;
        _Picture?.Show(chest.Look, isOpen: false);
        _NameText?.Show(chest.NameLocalized.ToString());
        _VisualSwitcher?.ApplyPresets(chest.VisualPreset);
        _Face?.Sprite = Art.Sprite("panels/card:card." + chest.Look switch
        {
            ChestLook.Rare => "lasers",
            ChestLook.Epic => "enemy",
            ChestLook.Season => "support",
            _ => "guns",
        });
    }
}

public sealed class ChestRewardInstanceDisplay : ARewardInstanceDisplay<ChestRewardInstance>
{
    public required ChestDisplay _ChestDisplay;

    protected override void Show(ChestRewardInstance reward) => _ChestDisplay.SetChest(reward.ChestDefinition);
}

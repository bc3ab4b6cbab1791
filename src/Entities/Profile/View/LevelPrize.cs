using Engine.Drawing;
using Engine.Objects;
using Engine.Text;
using Entities.Artwork;
using Entities.Economy;
using Entities.Level.Towers.View;
using Entities.View;

namespace Entities.Profile.View;

/// <summary>The best of what a level brings: its towers by name and the first as a picture, or a chest where it has none.</summary>
public sealed class LevelPrize : Component
{
    public required Tile _Card;
    public required TowerPicture _Tower;
    public required ChestPicture _Chest;
    public required Label _Name;

    /// <param name="name">Says what it is.</param>
    public static LevelPrize Create(SceneObject parent, Label name)
    {
        var root = Kit.Box(parent, "Prize");
        var card = Kit.Card(root);
        var tower = TowerPicture.Create(card.Object);
        tower._Image.Rectangle.Fill(2);
        var chest = Kit.Box(card.Object, "Chest");
        chest.Rectangle.Fill(4);
        return root.Add(new LevelPrize { _Card = card, _Tower = tower, _Chest = chest.Add(new ChestPicture()), _Name = name });
    }

    public void Show(int level)
    {
        var towers = LevelWay.TowersAt(level);
        var tower = towers.FirstOrDefault();
        _Tower.Object.SetActive(tower is not null);
        _Chest.Object.SetActive(tower is null);
        _Card.Sprite = Art.Sprite("panels/card:card." + Kit.Lower(tower is null ? CardStyle.Gold : TowerDisplay.StyleOf(tower)));
        if (tower is null)
            _Chest.Show(ChestLook.Rare, isOpen: false);
        else
            _Tower.Show(tower.CreateInstance());

        _Name.Show(tower is null ? Kit.Phrase("Profile/Supplies") : TowerDisplay.NamesOf(towers));
    }
}

using System.Numerics;
using Engine.Objects;
using Entities.Economy;
using Entities.Navigation;
using Entities.View;
using Tesk.Core.GlobalManager;

namespace Entities.Talents.View;

/// <summary>Puts the talents screen together: the tiles, and the button below them.</summary>
public static class TalentsScreen
{
    public const string PATH = "Screens/Talents";

    private const float SIDE = 16;
    private const float TITLE_HEIGHT = 52;
    private const int COLUMNS = 2;

    public static void Build(Scene scene)
    {
        scene.Add("ScreenController").Add(new SideScreenController());
        MenuRoom.AddSky(scene, new Vector2(.1f, .2f));
        var room = MenuRoom.Create("Talents UI", out var canvas);
        var body = Kit.Box(room, "Body");
        body.Rectangle.Fill(SIDE, NavigationController.HEIGHT + 12, SIDE, MenuRoom.TOP_HEIGHT + 8);
        Kit.Title(body, "Talents/Title", 30).At(0, 0, 340, TITLE_HEIGHT - 6);
        var total = Kit.Currency(body, "upgrade-arrow", "").At(400, 6, 108, 32);
        var button = Kit.Button(body, "Talents/Raise", ButtonColor.Green, ButtonSize.Large);
        button.Object.Rectangle.Place(new Vector2(.5f, 0), new Vector2(0, 16), new Vector2(348, 86));
        var talents = TalentDefinitionsTranslator.Instance.GetDefinitions().ToArray();
        int rows = (talents.Length + COLUMNS - 1) / COLUMNS;
        var info = TalentInfoPanel.Create(body);
        info.Object.At(0, TITLE_HEIGHT + rows * (TalentDisplay.HEIGHT + Kit.GAP) + 8, 508, TalentInfoPanel.HEIGHT);
        body.Add(new TalentsDisplayController
        {
            _Info = info,
            _UpgradeButton = button.Sell(AGame.Need<TalentManager>().GetCurrentPrice()),
            _TalentDisplays = [.. talents.Select((talent, place) => AddTalent(body, talent, place))],
            _TotalLevelText = total.Amount,
        });
        MenuRoom.AddTop(room);
        scene.Add(canvas);
    }

    private static TalentDisplay AddTalent(SceneObject body, TalentDefinition talent, int place)
    {
        var (row, column) = Math.DivRem(place, COLUMNS);
        return TalentDisplay.Create(body, talent, column * (TalentDisplay.WIDTH + Kit.GAP), TITLE_HEIGHT + row * (TalentDisplay.HEIGHT + Kit.GAP));
    }
}

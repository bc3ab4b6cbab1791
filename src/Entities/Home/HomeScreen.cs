using System.Numerics;
using Engine.Assets;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Layout;
using Entities.Artwork;
using Entities.Economy;
using Entities.Level;
using Entities.Level.Attributes;
using Entities.Level.Saving;
using Entities.View;
using Entities.WorldProgress.Stars;
using Tesk.CustomUI.InfoBubbles;
using Tesk.View;
using Tesk.View.Behaviour;

namespace Entities.Home;

/// <summary>Puts the home screen together: the ship before its next stage, and the way into it.</summary>
public static class HomeScreen
{
    public const string PATH = "Screens/Home";

    private const float WIDTH = 540;

    private static readonly Sky Sky = new([new Planet(new Vector2(.5f, .727f), .108f, Color.Of(0xDB6642), Color.Of(0xFFBD75), Color.Of(0x6B2957))]);

    public static void Build(Scene scene)
    {
        scene.Add("ScreenController").Add(new ScreenController());
        AddShip(scene);
        var canvas = new SceneObject("Home UI", isRectangle: true);
        canvas.Add(new Canvas());
        canvas.Add(new ScreenRootParentViewBehaviour { _LinkType = ViewBehaviourLinkType.External });
        var room = Kit.Box(canvas, "Room");
        (room.Rectangle.AnchorMin, room.Rectangle.AnchorMax) = (new Vector2(.5f, 0), new Vector2(.5f, 1));
        room.Rectangle.SizeDelta = new Vector2(WIDTH, 0);
        AddMoney(room);
        AddStage(room);
        AddPlay(room);
        scene.Add(canvas);
    }

    private static void AddShip(Scene scene)
    {
        var camera = BattleView.CreateCamera();
        camera.Sky = Sky;
        scene.Add(camera.Object);
        var ship = Figures.FlyingShip();
        ship.Transform.LocalPosition = new Vector3(0, 0, 4.9f);
        ship.Transform.LocalScale = new Vector3(.8f);
        ship.Add<Hovering>();
        scene.Add(ship);
    }

    private static void AddMoney(SceneObject room)
    {
        var top = Kit.Box(room, "Money");
        (top.Rectangle.AnchorMin, top.Rectangle.Pivot) = (new Vector2(0, 1), new Vector2(.5f, 1));
        top.Rectangle.SizeDelta = new Vector2(0, 60);
        top.Add(new SafeAreaController());
        MoneyKit.Balance(top, CurrencyGlobalData.Energy).At(84, 18, 112, 32);
        MoneyKit.Balance(top, CurrencyGlobalData.SoftCurrency).At(214, 18, 124, 32);
        MoneyKit.Balance(top, CurrencyGlobalData.Gems).At(356, 18, 100, 32);
        MoneyKit.Flight(top);
    }

    private static void AddStage(SceneObject room)
    {
        var head = Kit.Box(room, "Stage");
        (head.Rectangle.AnchorMin, head.Rectangle.Pivot) = (new Vector2(0, 1), new Vector2(.5f, 1));
        (head.Rectangle.SizeDelta, head.Rectangle.AnchoredPosition) = (new Vector2(0, 70), new Vector2(0, -76));
        var title = Kit.Title(head, "", 40, ChildAlignment.MiddleCenter).At(60, 0, 420, 46);
        title.Color = Palette.Color("gold");
        var name = Kit.Text(head, "", 19).At(60, 44, 420, 26);

        var back = AddArrow(room, "arrow-left", 0);
        var next = AddArrow(room, "arrow-right", 1);
        var panel = Kit.Panel(room);
        var place = panel.Object.Rectangle;
        (place.AnchorMin, place.AnchorMax, place.Pivot) = (new Vector2(.5f, 0), new Vector2(.5f, 0), new Vector2(.5f, 0));
        (place.SizeDelta, place.AnchoredPosition) = (new Vector2(504, 190), new Vector2(0, 228));
        Kit.Section(panel.Object, "Home/StarChests").At(18, 10, 220, 24);
        var best = Kit.Text(panel.Object, "", 15, ChildAlignment.MiddleRight).At(260, 10, 226, 24);
        var chests = Enumerable.Range(0, LevelInstance.MAX_STARS).Select(index => StarChestDisplay.Create(panel.Object, 16 + index * 162)).ToArray();
        room.Add(new StagePanel { _Title = title, _Name = name, _Best = best, _Chests = chests, _Back = back, _Next = next });
    }

    private static GameButton AddArrow(SceneObject room, string icon, float side)
    {
        var button = Kit.IconButton(room, icon, ButtonColor.Blue);
        button.Object.Rectangle.Place(new Vector2(side, .635f), new Vector2(side > 0 ? -18 : 18, 0), new Vector2(44));
        return button;
    }

    private static void AddPlay(SceneObject room)
    {
        var play = Kit.Button(room, "Home/Play", ButtonColor.Green, ButtonSize.Huge);
        play.Object.Rectangle.Place(new Vector2(.5f, 0), new Vector2(0, 104), new Vector2(320, 96));
        play.Label.Rectangle.Fill(20, 0, 110, 0);
        var price = Kit.Price(play._Content.Object, "energy", "");
        price.Object.Rectangle.Place(new Vector2(1, .5f), new Vector2(-22, 0), new Vector2(84, 40));
        play.Object.Add(new PlayCurrentLevelButton { _PlayButton = play, _EnergyCostDisplay = price, _NotEnoughEnergyInfoBubble = Assets.Load<InfoBubbleDefinition>("bubbles/not-enough-energy") });
    }
}

/// <summary>Lets a ship float in place.</summary>
public sealed class Hovering : Component
{
    private Vector3 _place;

    protected override void OnStart() => _place = Transform.LocalPosition;

    protected override void OnFrame()
    {
        float time = (float)Time.UnscaledNow;
        Transform.LocalPosition = _place + new Vector3(.05f * MathF.Sin(time * .7f), 0, .08f * MathF.Sin(time * 1.1f));
        Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, .05f * MathF.Sin(time * .9f));
    }
}

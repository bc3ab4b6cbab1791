using Entities.Navigation;
using System.Numerics;
using Engine.Assets;
using Engine.Drawing;
using Engine.Frames;
using Engine.Objects;
using Engine.Text;
using Engine.Ui;
using Entities.Artwork;
using Entities.View;
using Entities.WorldProgress.Selector;
using Tesk.CustomUI.InfoBubbles;

namespace Entities.Home;

/// <summary>Puts the home screen together: the ship before its next stage, and the way into it.</summary>
public static class HomeScreen
{
    public const string PATH = "Screens/Home";

    public static void Build(Scene scene)
    {
        scene.Add("ScreenController").Add(new HomeScreenController());
        var camera = AddShip(scene);
        var room = MenuRoom.Create("Home UI", out var canvas);
        var blocker = Kit.Box(canvas, "Blocker").Add(new ClickArea()).Object;
        AddStages(room, camera, blocker);
        AddPlay(room);
        MenuRoom.AddTop(room);
        scene.Add(canvas);
    }

    private static Camera AddShip(Scene scene)
    {
        var camera = BattleView.CreateCamera();
        scene.Add(camera.Object);
        var ship = Figures.FlyingShip();
        ship.Transform.LocalPosition = new Vector3(0, 0, 4.35f);
        ship.Transform.LocalScale = new Vector3(.69f);
        ship.Add<Hovering>();
        scene.Add(ship);
        return camera;
    }

    private static void AddStages(SceneObject room, Camera camera, SceneObject blocker)
    {
        var pull = Kit.Box(room, "Planets").Add(new ClickArea()).Object;
        (pull.Rectangle.AnchorMin, pull.Rectangle.AnchorMax) = (new Vector2(0, .46f), new Vector2(1, .92f));
        var (back, backNumber) = AddArrow(room, "arrow-left", 0);
        var (next, nextNumber) = AddArrow(room, "arrow-right", 1);
        var selector = pull.Add(new StageSelectorController
        {
            _Sky = camera.Object.Add(new StageSky { _Camera = camera }),
            _StageDisplay = StageDisplay.Create(room),
            _PreviousButton = back,
            _NextButton = next,
            _PreviousNumber = backNumber,
            _NextNumber = nextNumber,
            _InputBlocker = blocker,
        });
        UnclaimedStarChestNotificationController.Create(room, selector, UnclaimedStarChestButtonNotificationMode.BeforeCurrent);
        UnclaimedStarChestNotificationController.Create(room, selector, UnclaimedStarChestButtonNotificationMode.AfterCurrent);
    }

    private static (GameButton Arrow, Label Number) AddArrow(SceneObject room, string icon, float side)
    {
        float x = side > 0 ? -17 : 17;
        var button = Kit.IconButton(room, icon, ButtonColor.Blue);
        button.Object.Rectangle.Place(new Vector2(side, .635f), new Vector2(x, 0), new Vector2(44, 46));
        var number = Kit.Value(room, "", 16);
        number.Color = Palette.Color("text-secondary");
        number.Object.Rectangle.Place(new Vector2(side, .666f), new Vector2(x, 0), new Vector2(44, 24));
        return (button, number);
    }

    private static void AddPlay(SceneObject room)
    {
        var play = Kit.Button(room, "Home/Play", ButtonColor.Green, ButtonSize.Huge);
        play.Object.Rectangle.Place(new Vector2(.5f, 0), new Vector2(0, 174), new Vector2(316, 92));
        play.Label.Rectangle.Fill(20, 0, 110, 0);
        var price = Kit.Price(play._Content.Object, "energy", "");
        price.Object.Rectangle.Place(new Vector2(1, .5f), new Vector2(-22, 0), new Vector2(84, 40));
        play.Object.Add(new PlayCurrentLevelButton { _PlayButton = play, _EnergyCostDisplay = price, _NotEnoughEnergyInfoBubble = Assets.Load<InfoBubbleDefinition>("bubbles/not-enough-energy") });
        var raid = Kit.IconButton(room, "fast-forward", ButtonColor.Gold);
        raid.Object.Rectangle.Place(new Vector2(1, 0), new Vector2(-18, 196), new Vector2(52));
        raid.Object.Parent!.Add(new RaidLevelButton { _Button = raid });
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

using System.Numerics;
using Engine.Objects;
using Engine.Ui;
using Entities.Monetization;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.Skipits;

namespace Entities.Adverts;

/// <summary>A video button as the game shows it. Each place offers only so many videos a day.</summary>
public sealed class GameVideoButton : VideoButtonWithSkip
{
    private const float SMALL_HEIGHT = 70;

    public override bool IsDisabled
    {
        get => base.IsDisabled || AGame.Service<MonetizationManager>()?.CanOfferVideo(LocationID) == false;
        set => base.IsDisabled = value;
    }

    /// <summary>A narrow one has its picture above the text, which it keeps.</summary>
    /// <param name="parent">Where it stands.</param>
    /// <param name="text">What the player gets.</param>
    /// <param name="location">The place of the video, by which it is counted.</param>
    public static GameVideoButton Create(SceneObject parent, string text, string location, float width = 320, float height = 82)
    {
        bool isNarrow = width < 2 * height;
        var button = Kit.Button(parent, text, ButtonColor.Gold, height < SMALL_HEIGHT ? ButtonSize.Medium : ButtonSize.Large).Sized(width, height);
        return button.Object.Add(new GameVideoButton
        {
            _Button = button,
            _UniqueLocationID = location,
            _AvailabilityState = button.Object.Add(new VideoButtonLook
            {
                _Button = button, _Icon = isNarrow ? AddPictureAbove(button, height) : AddPictureBeside(button, height), _Text = text, _KeepsText = isNarrow,
            }),
        });
    }

    protected override void OnVideoWatched()
    {
        AGame.Service<MonetizationManager>()?.CountVideo(LocationID);
        base.OnVideoWatched();
    }

    private static Image AddPictureBeside(GameButton button, float height)
    {
        float size = MathF.Round(height * .56f);
        var picture = Kit.Icon(button._Content.Object, VideoButtonLook.READY_ICON, size);
        picture.Rectangle.Place(new Vector2(0, .5f), new Vector2(size / 3, 0), new Vector2(size));
        button.Label.Rectangle.Fill(size * 1.5f, 0, Kit.GAP, 0);
        return picture;
    }

    private static Image AddPictureAbove(GameButton button, float height)
    {
        float size = MathF.Round(height * .5f);
        var picture = Kit.Icon(button._Content.Object, VideoButtonLook.READY_ICON, size);
        picture.Rectangle.Place(new Vector2(.5f, 1), Vector2.Zero, new Vector2(size));
        button.Label.FontSize = 16;
        button.Label.Rectangle.Fill(4, 0, 4, size - 2);
        return picture;
    }
}

using Engine.Objects;
using Engine.Ui.Layout;
using Entities.Monetization;
using Entities.View;
using Tesk.Core.GlobalManager;
using Tesk.Skipits;

namespace Entities.Adverts;

/// <summary>A video button as the game shows it. Each place offers only so many videos a day.</summary>
public sealed class GameVideoButton : VideoButtonWithSkip
{
    public override bool IsDisabled
    {
        get => base.IsDisabled || AGame.Service<MonetizationManager>()?.CanOfferVideo(LocationID) == false;
        set => base.IsDisabled = value;
    }

    /// <param name="parent">Where it stands.</param>
    /// <param name="text">What the player gets.</param>
    /// <param name="location">The place of the video, by which it is counted.</param>
    /// <param name="size">That of the button.</param>
    public static GameVideoButton Create(SceneObject parent, string text, string location, ButtonSize size = ButtonSize.Large)
    {
        var button = Kit.Button(parent, text, ButtonColor.Gold, size);
        float height = button.Object.Rectangle.SizeDelta.Y;
        float icon = MathF.Round(height * .56f);
        button.Label.Rectangle.Fill(icon + 2 * Kit.GAP, 0, Kit.GAP, 0);
        var picture = Kit.Icon(button._Content.Object, VideoButtonLook.READY_ICON, icon);
        picture.Rectangle.Place(new(0, .5f), new(Kit.GAP + icon / 8, 0), new(icon));
        return button.Object.Add(new GameVideoButton
        {
            _Button = button,
            _UniqueLocationID = location,
            _AvailabilityState = button.Object.Add(new VideoButtonLook { _Button = button, _Icon = picture, _Text = text }),
        });
    }

    protected override void OnVideoWatched()
    {
        AGame.Service<MonetizationManager>()?.CountVideo(LocationID);
        base.OnVideoWatched();
    }
}

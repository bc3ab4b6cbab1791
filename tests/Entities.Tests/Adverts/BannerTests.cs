using System.Numerics;
using Engine.Assets;
using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using Engine.Ui.Controls;
using Entities.Adverts;
using Entities.Navigation;
using Entities.Tests.Run;
using Tesk.Adverts;
using Tesk.Core.GlobalManager;
using Tesk.View.Screens;

namespace Entities.Tests.Adverts;

public sealed class BannerTests
{
    private static readonly Vector2[] WindowSizes = [new(540, 1170), new(1080, 1920), new(768, 1024), new(1600, 900), new(360, 800), new(200, 300)];

    private static IAds Ads => AGame.Need<IAds>();

    [Fact]
    public void No_button_of_the_menus_lies_under_a_banner_in_any_window()
    {
        using var game = new GameSession();
        Screen.StandsForPhone = true;
        Ads.ShowBannerIfReady(BannerPosition.Bottom, BannerSize.Normal);
        game.StepUntil(static () => Ads.IsBannerSetToVisible, "there was a banner");

        // The menus glide out of its way.
        game.StepFrames(3);
        Assert.InRange(MenuRoom.BannerShare, .01f, .9f);
        game.StepSeconds(1);
        foreach (string screen in new[] { "screens/home", "screens/loadout", "screens/talents" })
        {
            game.Run(() => AGame.Need<ScreenManager>().ChangeScreenAsync(Assets.Load<NavigationScreenDefinition>(screen)));
            foreach (var size in WindowSizes)
            {
                Screen.Set(size.X, size.Y);
                game.StepFrames(5);
                var banner = AreaOf(game.Find<AnnouncementBanner>().Object);
                Assert.InRange(banner.Height, size.Y / 30, size.Y / 8);
                var covered = Scenes.Current.FindAll<Button>().Where(button => IsSeen(button) && AreaOf(button.Object).Y < banner.Top - 1);
                Assert.True(
                    !covered.Any(),
                    $"{screen} in a window of {size}: the banner covers {string.Join(", ", covered.Select(static button => button.Object.Path))}");
            }
        }

        game.Play();
        Assert.False(Ads.IsBannerSetToVisible);
    }

    /// <summary>What was scrolled away is not.</summary>
    private static bool IsSeen(Button button)
    {
        var center = AreaOf(button.Object).Center;
        return button.Object.FindAbove<ScrollView>() is not { } list || AreaOf(list.Object).Contains(center);
    }

    private static Engine.Drawing.Rect AreaOf(SceneObject element) => element.FindAbove<Canvas>()!.ToScreen(element.Rectangle);
}

using Players;
using Tesk.Core.GlobalManager;
using Tesk.View.Windows;

namespace Entities.Tests.Run;

public sealed class SaveProblemNoticeTests
{
    [Fact]
    public void A_player_whose_saves_were_damaged_is_told_in_plain_words()
    {
        using var game = new GameSession();
        game.StepSeconds(1);
        foreach (string file in Directory.GetFiles(game.SaveFolder, "progress.dat*"))
            File.WriteAllText(file, "damaged");

        game.Restart();
        game.StepSeconds(1);
        var notice = Assert.IsType<BaseErrorWindowController>(AGame.Service<WindowManager>()!.WindowDetailInFocus?.WindowController);
        Assert.StartsWith("A save was damaged and could not be read.", notice._ErrorMessageText!.Text);
    }
}

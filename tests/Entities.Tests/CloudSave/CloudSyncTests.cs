using Entities.CloudSave;
using Tesk.GameServices.Common;

namespace Entities.Tests.CloudSave;

public sealed class CloudSyncTests
{
    private const string ONE = "one";
    private const string TWO = "two";

    [Fact]
    public void Progress_comes_along_to_another_computer_and_back()
    {
        using var game = new CloudMachines();
        game.State = (4, 250);
        Assert.True(game.Upload());
        game.SwitchTo(TWO);
        Assert.Equal((4, 250), game.State);
        game.State = (5, 300);
        Assert.True(game.Upload());
        game.SwitchTo(ONE);
        Assert.Equal((5, 300), game.State);
        Assert.True(game.Sync.IsAllSaved || game.Upload());
        Assert.Empty(ReplacedSaves.Read("Stage"));
    }

    [Fact]
    public void The_later_change_wins_and_the_other_one_is_kept_aside()
    {
        using var game = new CloudMachines();
        game.State = (1, 100);
        game.Upload();
        game.SwitchTo(TWO);
        game.IsFolderThere = false;
        game.SwitchTo(TWO);
        game.State = (2, 70);
        Assert.False(game.Upload());

        game.IsFolderThere = true;
        game.SwitchTo(ONE);
        game.State = (3, 500);
        game.Upload();
        game.SwitchTo(TWO);
        Assert.Equal((3, 500), game.State);
        Assert.Equal("2", ReplacedSaves.Read("Stage")[^1]);
        Assert.Contains("70", ReplacedSaves.Read("purse")[^1]);

        // The other way round: this time the computer without the folder has played last.
        game.SwitchTo(ONE);
        game.State = (4, 510);
        game.Upload();
        game.IsFolderThere = false;
        game.SwitchTo(TWO);
        game.State = (6, 90);
        game.IsFolderThere = true;
        game.SwitchTo(TWO);
        Assert.Equal((6, 90), game.State);
        Assert.True(game.Upload());
        Assert.Equal("4", ReplacedSaves.Read("Stage")[^1]);
        game.SwitchTo(ONE);
        Assert.Equal((6, 90), game.State);
    }

    [Fact]
    public void Two_hundred_switches_with_kills_and_a_folder_that_comes_and_goes_end_with_the_latest_progress()
    {
        using var game = new CloudMachines();
        var chance = new Random(5);
        var machines = new Dictionary<string, Expected> { [ONE] = new() { IsKnown = true }, [TWO] = new() };
        Copy? cloud = null;
        string at = ONE;
        machines[ONE].Changed = Now();
        bool hasMet = true;
        int next = 1;
        for (int i = 0; i < 200; i++)
        {
            var here = machines[at];
            for (int plays = chance.Next(3); plays > 0; plays--)
            {
                here.State = (next, next * 10);
                next++;
                game.State = here.State;
                here.Changed = hasMet || here.IsKnown ? Now() : null;
                if (chance.Next(2) == 0)
                    Upload(here);
            }

            game.StepSeconds(1);
            game.IsFolderThere = chance.Next(4) > 0;
            at = chance.Next(2) == 0 ? ONE : TWO;
            game.SwitchTo(at, isKilled: chance.Next(3) == 0);
            Start(machines[at]);
            Assert.Equal((i, machines[at].State), (i, game.State));
        }

        game.IsFolderThere = true;
        foreach (string machine in new[] { ONE, TWO, ONE, TWO })
        {
            game.SwitchTo(machine);
            Start(machines[machine]);
            Upload(machines[machine]);
            Assert.Equal(machines[machine].State, game.State);
        }

        Assert.Equal(machines[ONE].State, machines[TWO].State);
        Assert.NotEqual((0, 0), game.State);

        DateTime Now() => game.WallClock.GetUtcNow().UtcDateTime;

        void Upload(Expected here)
        {
            bool isSent = game.Upload();
            Assert.Equal(hasMet && game.IsFolderThere, isSent);
            if (isSent)
                cloud = here.IsDirty ? new Copy(here.State, Now()) : cloud;
        }

        // The rules, told once more: the later side wins, and the cloud does when nobody knows better.
        void Start(Expected here)
        {
            hasMet = game.IsFolderThere;
            if (!hasMet)
                return;

            here.IsKnown = true;
            if (cloud is null || cloud.Modified < here.Changed)
                here.Changed = Now();
            else
                here.State = cloud.State;
        }
    }

    [Fact]
    public void A_clock_that_was_ahead_and_is_set_back_costs_no_progress()
    {
        using var game = new CloudMachines();
        game.WallClock.Advance(TimeSpan.FromDays(300));
        game.State = (4, 40);
        game.Upload();
        game.WallClock.AdjustTime(game.WallClock.GetUtcNow().AddDays(-300));
        game.State = (5, 50);
        game.SwitchTo(ONE);
        Assert.Equal((5, 50), game.State);
        game.Upload();
        game.SwitchTo(TWO);
        Assert.Equal((5, 50), game.State);
    }

    [Fact]
    public void Files_that_are_lost_here_come_back_from_the_account()
    {
        using var game = new CloudMachines();
        game.State = (5, 50);
        game.Upload();
        game.StepSeconds(2);
        foreach (string file in Directory.GetFiles(Path.Combine(game.SaveFolder, ONE), "p*.dat*"))
            File.Delete(file);

        game.SwitchTo(ONE, isKilled: true);
        Assert.Equal((5, 50), game.State);
    }

    [Fact]
    public void A_save_that_cannot_be_read_or_written_harms_neither_side()
    {
        using var game = new CloudMachines();
        game.State = (7, 700);
        game.Upload();
        game.Run(() => game.Backend.Items.Save(new Dictionary<string, Newtonsoft.Json.Linq.JToken> { ["Stage"] = "no number", ["purse"] = "{ \"Money\": " }));
        game.SwitchTo(ONE);
        Assert.Equal((7, 700), game.State);

        game.Backend.Interfere = static call => call == nameof(IBackendItems.Save) ? throw new InvalidOperationException("Unforeseen") : Task.CompletedTask;
        game.State = (8, 800);
        Assert.False(game.Upload());
        Assert.False(game.Sync.IsAllSaved);
        game.Backend.Interfere = null;
        Assert.True(game.Upload());
        game.SwitchTo(TWO);
        Assert.Equal((8, 800), game.State);
    }

    [Fact]
    public void A_slow_backend_holds_up_nobody_who_has_played_here()
    {
        using var game = new CloudMachines();
        game.State = (2, 20);
        game.Upload();
        game.IsFolderThere = false;
        var before = game.WallClock.GetUtcNow();
        game.SwitchTo(ONE);
        Assert.InRange((game.WallClock.GetUtcNow() - before).TotalSeconds, 0, 2.5);
        Assert.Equal((2, 20), game.State);
        game.State = (3, 30);
        game.IsFolderThere = true;
        game.StepSeconds(45);
        Assert.True(game.Sync.IsAllSaved);
        game.SwitchTo(TWO);
        Assert.Equal((3, 30), game.State);
    }

    private sealed record Copy((int, int) State, DateTime Modified);

    private sealed class Expected
    {
        public (int, int) State { get; set; }

        /// <summary>Null for a computer that has never met the account.</summary>
        public DateTime? Changed { get; set; }

        public bool IsKnown { get; set; }

        public bool IsDirty => true;
    }
}

using Engine.Device;
using Newtonsoft.Json;
using Tesk.Saving;

namespace Tesk.Tests.Saving;

public sealed class DamagedSaveTests : IDisposable
{
    private const string KEY = "a key";

    private readonly TeskGame _game = new();
    private readonly string _version = App.Version;

    private string FilePath => Path.Combine(_game.SaveFolder, "purse.dat");

    public void Dispose()
    {
        App.Version = _version;
        _game.Dispose();
    }

    [Theory]
    [InlineData(null)]
    [InlineData(KEY)]
    public void A_save_cut_at_any_length_is_set_aside_and_never_written_over(string? key)
    {
        byte[] whole = WriteSave(key, 41);
        for (int length = 0; length < whole.Length; length++)
            ExpectSetAside(key, whole[..length], SaveProblemKind.Damaged);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(KEY)]
    public void A_save_of_zeros_from_another_storage_or_from_a_newer_game_is_set_aside(string? key)
    {
        byte[] whole = WriteSave(key, 41);
        ExpectSetAside(key, new byte[whole.Length], SaveProblemKind.Damaged);
        ExpectSetAside(key, WriteSave(key, 41, "other"), SaveProblemKind.Damaged);

        App.Version = "99.0.0";
        byte[] newer = WriteSave(key, 41);
        App.Version = _version;
        ExpectSetAside(key, newer, SaveProblemKind.Newer);
    }

    [Fact]
    public void The_version_before_a_damaged_save_takes_its_place()
    {
        WriteSave(KEY, 1);
        WriteSave(KEY, 2);
        File.WriteAllText(FilePath, "nonsense");

        using (var purse = Open(KEY))
            Assert.Equal(1, purse.Data.Coins);

        Assert.Equal(SaveProblemKind.Restored, Assert.Single(SaveProblems.SoFar).Kind);
        using var again = Open(KEY);
        Assert.Equal(1, again.Data.Coins);
        Assert.Equal([1, 2], again.Data.Cards);
        Assert.Single(SaveProblems.SoFar);
    }

    [Fact]
    public void What_a_member_cannot_take_is_told_and_kept_in_a_copy()
    {
        File.WriteAllText(FilePath, """{"Coins":"many","Cards":[7]}""");
        using (var purse = Open(null))
            purse.Save();

        Assert.Equal(SaveProblemKind.Damaged, Assert.Single(SaveProblems.SoFar).Kind);
        Assert.Contains("many", File.ReadAllText(Assert.Single(SetAside())));
    }

    [Fact]
    public void A_save_that_can_be_neither_read_nor_moved_stays_as_it_is()
    {
        using var stuck = new FailingProvider { Text = "nonsense", IsFull = true };
        using var purse = new JsonDataStorageDirty<PurseSave>("purse", null, autoLoad: true, serverSync: false, provider: stuck);
        Assert.False(purse.Save());
        Assert.Equal("nonsense", stuck.Text);

        stuck.IsFull = false;
        Assert.True(purse.Save());
        Assert.Equal(["nonsense"], stuck.Aside);
    }

    [Fact]
    public void A_save_that_was_never_read_is_not_written_over_without_a_copy()
    {
        WriteSave(KEY, 41);
        using (var unread = new JsonDataStorageDirty<PurseSave>("purse", KEY, autoLoad: false, serverSync: false))
            unread.Save();

        File.Move(Assert.Single(SetAside()), FilePath, overwrite: true);
        using var purse = Open(KEY);
        Assert.Equal(41, purse.Data.Coins);
    }

    private void ExpectSetAside(string? key, byte[] content, SaveProblemKind problem)
    {
        File.Delete(FilePath + WholeFile.PREVIOUS);
        File.WriteAllBytes(FilePath, content);
        int told = SaveProblems.SoFar.Count;
        using (var purse = Open(key))
        {
            Assert.Equal(PurseSave.START_COINS, purse.Data.Coins);
            purse.Save();
        }

        Assert.Equal(problem, Assert.Single(SaveProblems.SoFar.Skip(told)).Kind);
        string aside = Assert.Single(SetAside());
        Assert.Equal(content, File.ReadAllBytes(aside));
        File.Delete(aside);
    }

    private string[] SetAside() => Directory.GetFiles(_game.SaveFolder, "purse.dat.damaged*");

    private byte[] WriteSave(string? key, int coins, string id = "purse")
    {
        using (var purse = Open(key, id))
        {
            purse.Data.Coins = coins;
            Assert.True(purse.Save());
        }

        return File.ReadAllBytes(Path.Combine(_game.SaveFolder, id + ".dat"));
    }

    private static JsonDataStorageDirty<PurseSave> Open(string? key, string id = "purse") =>
        new(id, key, autoLoad: true, serverSync: false);
}

[JsonObject(MemberSerialization.OptIn)]
public sealed class PurseSave : AJsonSaveObjectDirty
{
    public const int START_COINS = 100;

    [JsonProperty]
    public int Coins { get; set; }

    [JsonProperty]
    public List<int> Cards { get; } = [];

    public override void WriteDefaults()
    {
        Coins = START_COINS;
        Cards.Clear();
        Cards.AddRange([1, 2]);
    }
}

using Engine.Assets;
using Engine.Drawing;
using Engine.Localization;
using Engine.Text;
using Entities.Global;
using Testing;

namespace Entities.Tests.Content;

/// <summary>Each test fails with the whole list of what is to be mended.</summary>
public sealed class ContentTests : IDisposable
{
    private readonly HeadlessGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void All_data_is_right()
    {
        GameStart.Register();
        var faults = Assets.CheckAll().Faults;
        Nothing(faults.Concat(_game.Errors));
    }

    [Fact]
    public void All_texts_are_translated() => Nothing(TextTables.FindMissing());

    [Fact]
    public void All_texts_can_be_shown_in_their_language() => Nothing(TextFile.ReadAll().SelectMany(file => file.FindFaults()));

    [Fact]
    public void Texts_and_pictures_that_the_code_names_exist()
    {
        string[] tables = [.. TextFile.ReadAll().Select(file => file.Table).Distinct()];
        var missing = new List<string>();
        foreach (string name in CodeLiterals.Read().Where(name => name.Contains('/')))
        {
            string folder = name[..name.IndexOf('/')];
            string entry = name[(folder.Length + 1)..];
            // The rest of such a name is put together while the game runs.
            bool isBeginning = entry.Length == 0 || entry.EndsWith('.');
            if (!isBeginning && tables.Contains(folder) && TextTables.Find(folder, entry) is null)
                missing.Add($"There is no text '{name}'.");

            // A name that ends in a sign is put together while the game runs.
            if (folder is "icons" or "panels" or "effects" && entry.Length > 0 && char.IsLetterOrDigit(entry[^1]) && !Art.Has(name))
                missing.Add($"There is no picture '{name}'.");
        }

        Nothing(missing);
    }

    [Fact]
    public void What_templates_write_follows_the_language()
    {
        Nothing(
            from template in Templates.All
            from label in template.Build().FindAllBelow<Label>(includeInactive: true)
            where label.Text.Any(char.IsLetter) && label.Find<LocalizedLabel>() is not { Reference.IsEmpty: false }
            select $"{template.Name}: '{label.Text}' at {label.Object.Path} is written out.");
    }

    private static void Nothing(IEnumerable<string> faults)
    {
        string list = string.Join("\n", faults);
        Assert.True(list.Length == 0, list);
    }
}

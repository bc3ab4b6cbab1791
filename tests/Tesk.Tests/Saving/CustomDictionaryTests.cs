using Engine.Assets;
using Newtonsoft.Json;
using Tesk.Data;
using Tesk.Saving;

namespace Tesk.Tests.Saving;

public sealed class CustomDictionaryTests
{
    [Fact]
    public void A_save_or_variable_can_have_its_own_ids_for_data_assets()
    {
        using var game = new TeskGame();
        var apple = new Fruit();
        var ids = new DataAssetDictionary();
        ids.AddEntry("a1", apple);
        ids.AddMigrationEntry("old", apple);
        const string OLD_TEXT = """{"Fruit":"old"}""";
        const string TEXT = """{"Fruit":"a1"}""";

        using var storage = new JsonDataStorage<Basket>("basket", null, autoLoad: false) { CustomDictionary = ids };
        Assert.True(storage.ExternalLoadData(OLD_TEXT));
        Assert.Equal((apple, TEXT), (storage.Data.Fruit, storage.ExternalSaveData()));

        var variable = SavedVariables.Create<BasketVariable>("basket");
        variable.CustomDataAssetDictionary = ids;
        Assert.True(variable.TryLoadDataFromExternalString(OLD_TEXT, DirtyFlag.Manual));
        Assert.True(variable.TrySerializeData(out string? text));
        Assert.Equal((apple, TEXT), (variable.Value.Fruit, text));
        Assert.Null(AJsonDataStorage.GlobalDataAssetConverter.Dictionary);
        Assert.Empty(game.Errors);
    }

    private sealed class Fruit : DataAsset;

    private sealed class BasketVariable : APersistentVariable<Basket>;

    [JsonObject(MemberSerialization.OptIn)]
    private sealed class Basket : ASaveObject
    {
        [JsonProperty]
        public Fruit? Fruit { get; private set; }

        public override void WriteDefaults()
        {
        }
    }
}

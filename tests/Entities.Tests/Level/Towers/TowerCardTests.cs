using Entities.Level.Towers.Definitions;
using Entities.Level.Towers.View;
using Tesk.Utils.VisualPresets;

namespace Entities.Tests.Level.Towers;

public sealed class TowerCardTests
{
    [Theory]
    [InlineData(null, null, null, "card.plain")]
    [InlineData("guns", null, null, "card.guns")]
    [InlineData("guns", "gold", null, "card.gold")]
    [InlineData("guns", "gold", "enemy", "card.enemy")]
    [InlineData("guns", null, "enemy", "card.enemy")]
    public void A_card_has_the_look_of_its_category_unless_the_tower_or_its_tier_has_its_own(string? category, string? tower, string? tier, string style)
    {
        var definition = new CoinTowerDefinition
        {
            _Category = new TowerCategoryDefinition { _Visual = CreateLook<VisualPresetBundle>(category) },
            _Visual = CreateLook<VisualPresetDefinedBundle>(tower),
            _TierData = [new(), new() { _Visual = CreateLook<VisualPresetDefinedBundle>(tier) }],
        };
        Assert.Equal(style, TowerDisplay.GetCardStyle(definition, tier: 2));
    }

    private static T? CreateLook<T>(string? style) where T : VisualPresetBundle, new() =>
        style is null ? null : new T { _Presets = [new StringVisualPreset { _Elements = [new(new StringVisualID { _UniqueID = "card-style" }, style)] }] };
}

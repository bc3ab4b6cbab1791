using Engine.Assets;
using Engine.Drawing;
using Tesk.Analytics;
using Tesk.CurrencySystem.Pockets;
using Tesk.Data;
using Tesk.DataStructures.SpriteSheets;
using Tesk.Localization;
using Tesk.Saving;
using Tesk.Saving.DefinitionTranslation;
using Tesk.Utils;
using Tesk.Utils.VisualPresets;

namespace Tesk.CurrencySystem.Definitions;

/// <summary>
/// A currency: its identity in saves and analytics, its look, and the maker of the pockets that hold it.
/// </summary>
public abstract class ABaseCurrencyDefinition : ASavedDefinition, IAnalyticsIdentifiable
{
    /// <summary>Without an authored one it is the asset's name.</summary>
    public string _UniqueID = "";

    /// <summary>The unique id when empty.</summary>
    public AnalyticsID _AnalyticsID;
    public DataAssetInterfaceField<ICurrencySkin> _CurrencySkin = new();

    private CurrencySkin? _plainSkin;

    public override string SaveID
    {
        get => _UniqueID.Length > 0 ? _UniqueID : name;
        set => _UniqueID = value;
    }

    public override string UniqueID => SaveID;

    public AnalyticsID AnalyticsID
    {
        get => _AnalyticsID.Or(SaveID);
        set => _AnalyticsID = value;
    }

    public ICurrencySkin? CurrencySkin
    {
        get => _CurrencySkin.Value;
        set => _CurrencySkin.Value = value;
    }

    public string CurrencyTitle => Skin.CurrencyTitle;

    public string CurrencyDescription => Skin.CurrencyDescription;

    public LocalizedTextField CurrencyTitleLocalizedString => Skin.CurrencyTitleLocalizedString;

    public LocalizedTextField CurrencyDescriptionLocalizedString => Skin.CurrencyDescriptionLocalizedString;

    public string? IncreaseSound => Skin.IncreasedSound;

    public string? DecreasedSound => Skin.DecreasedSound;

    /// <summary>A currency without a look of its own shows the defaults, which catch the eye.</summary>
    private ICurrencySkin Skin => CurrencySkin ?? (_plainSkin ??= new CurrencySkin { name = "None" });

    /// <summary>An id that no currency has any more gives a placeholder.</summary>
    public static ABaseCurrencyDefinition? FromSaveID(string saveID) =>
        GlobalData.Get<CurrencyDefinitionsTranslator>()?.GetDefinition(saveID);

    public static T? FromSaveIDAs<T>(string saveID) where T : ABaseCurrencyDefinition => FromSaveID(saveID) as T;

    public bool TryGetSprite(SpriteVisualID? id, out Sprite? sprite) => Skin.TryGetSprite(id, out sprite);

    public bool TryGetColor(ColorVisualID? id, out Color color) => Skin.TryGetColor(id, out color);

    public bool TryGetSpriteName(SpriteNameVisualID? id, out string? spriteName) =>
        Skin.TryGetSpriteName(id, out spriteName);

    public bool TryGetSpriteSheet(SpriteSheetVisualID? id, out SpriteSheetDefinition? spriteSheet) =>
        Skin.TryGetSpriteSheet(id, out spriteSheet);

    public Sprite? GetSprite(SpriteVisualID? id) => Skin.GetSprite(id);

    public Color GetColor(ColorVisualID? id) => Skin.GetColor(id);

    public string GetSpriteName(SpriteNameVisualID? id) => Skin.GetSpriteName(id);

    public SpriteSheetDefinition? GetSpriteSheet(SpriteSheetVisualID? id) => Skin.GetSpriteSheet(id);

    public override void Check(DataReport report) => (CurrencySkin as DataAsset)?.Check(report);

    /// <summary>Whether a pocket of this currency can use the saved balance as it stands.</summary>
    public abstract bool CanInitializeFrom(ACurrencyPocketSO? pocketSO);

    /// <summary>
    /// The saved balance in the form that this currency needs now; null when it counts in other numbers.
    /// </summary>
    public virtual ACurrencyPocketSO? Adopt(ACurrencyPocketSO pocketSO) =>
        CanInitializeFrom(pocketSO) ? pocketSO : null;

    /// <summary>Null when the saved balance does not fit.</summary>
    public abstract ACurrencyPocket? InitCurrencyPocket(ACurrencyPocketSO? pocketSO, ISaveObjectDirty saveObject);

    /// <summary>Holds the initial amount.</summary>
    public abstract ACurrencyPocket CreateNewCurrencyPocket(ISaveObjectDirty saveObject);

    public abstract ICurrencyAmount GetCurrencyAmount(double value);

    public ICurrencyAmount GetEmptyCurrencyAmount() => GetCurrencyAmount(0);
}

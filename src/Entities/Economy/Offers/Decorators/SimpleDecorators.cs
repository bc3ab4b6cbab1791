using Engine.Text;
using Tesk.Core.Data;
using Tesk.Core.GlobalManager;
using Tesk.Purchasing;
using Tesk.UniversalOffers.View;
using Tesk.Utils.VisualPresets;

namespace Entities.Economy.Offers.Decorators;

/// <summary>Colours and pictures of a theme.</summary>
public sealed class UniversalVisualDecoratorPreset : EnhancedDataAsset
{
    public ColorVisualPreset? _Colors;
    public SpriteVisualPreset? _Sprites;
}

/// <summary>The theme that one offer wears.</summary>
public sealed class UniversalVisualDecoratorContext : ADecoratorContext
{
    public UniversalVisualDecoratorPreset? _Preset;
}

/// <summary>A mark that changes how the card itself looks.</summary>
public sealed class UniversalVisualDecorator : OfferDecoratorWithContext<UniversalVisualDecoratorContext>;

/// <summary>Dresses parts of the card in the colours and pictures of a theme.</summary>
public sealed class UniversalVisualDecoratorApplier : AOfferDecoratorWithContextApplier<UniversalVisualDecoratorContext>
{
    public ColorVisualSwitcher _GraphicColors = new();
    public SpriteVisualSwitcher _ImageSprites = new();

    protected override void ApplyContext(UniversalVisualDecoratorContext context)
    {
        if (context._Preset?._Colors is { } colors)
            _GraphicColors.ApplyPreset(colors);

        if (context._Preset?._Sprites is { } sprites)
            _ImageSprites.ApplyPreset(sprites);
    }
}

/// <summary>What the mark says on one offer.</summary>
public sealed class TextDecoratorContext : ADecoratorContext
{
    public string _Text = "";
}

/// <summary>A mark whose words differ from offer to offer.</summary>
public sealed class TextDecorator : OfferDecoratorWithContext<TextDecoratorContext>;

/// <summary>A mark that is nothing but a few words.</summary>
public sealed class TextDecoratorApplier : AOfferDecoratorWithContextApplier<TextDecoratorContext>
{
    public Label? _Text;

    protected override void ApplyContext(TextDecoratorContext context) => _Text?.Text = context._Text;
}

/// <summary>The product whose price is shown. It need not be the one that is sold.</summary>
public sealed class PriceDecoratorContext : ADecoratorContext
{
    public ProductID _Product;
}

/// <summary>A mark that shows a price of the store.</summary>
public sealed class PriceDecorator : OfferDecoratorWithContext<PriceDecoratorContext>;

/// <summary>Writes on the mark what a product costs in the store.</summary>
public sealed class PriceDecoratorApplier : AOfferDecoratorWithContextApplier<PriceDecoratorContext>
{
    public required ProductPriceDisplay _ProductPriceDisplay;

    protected override void ApplyContext(PriceDecoratorContext context) => _ProductPriceDisplay.SetProduct(context._Product);
}

/// <summary>Two products of the store; their prices tell how much the player saves.</summary>
public sealed class IAPDiscountDecoratorContext : ADecoratorContext
{
    /// <summary>At the full price.</summary>
    public ProductID _OriginalProduct;

    /// <summary>On sale.</summary>
    public ProductID _CurrentProduct;
}

/// <summary>A mark that tells how much cheaper a product is than usual.</summary>
public sealed class IAPDiscountDecorator : OfferDecoratorWithContext<IAPDiscountDecoratorContext>;

/// <summary>The usual price, and how much less it is.</summary>
public sealed class IAPDiscountDecoratorApplier : AOfferDecoratorWithContextApplier<IAPDiscountDecoratorContext>
{
    public ProductPriceDisplay? _OriginalPriceDisplay;
    public Label? _DiscountText;
    public string _Prefix = "";

    protected override void ApplyContext(IAPDiscountDecoratorContext context)
    {
        _OriginalPriceDisplay?.SetProduct(context._OriginalProduct);
        decimal full = PriceOf(context._OriginalProduct);
        decimal sale = PriceOf(context._CurrentProduct);

        // The card may have shown another offer before.
        _DiscountText?.Text = full > 0 && sale > 0 ? $"{_Prefix}{Math.Round((1 - (double)(sale / full)) * 100):0}%" : "";
    }

    private static decimal PriceOf(ProductID product) => AGame.Service<IPurchasingManager>()?.GetProduct(product)?.Metadata.LocalizedPrice ?? 0;
}

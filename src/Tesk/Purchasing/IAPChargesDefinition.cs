using Engine.Assets;

namespace Tesk.Purchasing;

/// <summary>What stores and taxes keep of a price.</summary>
public sealed class IAPChargesDefinition : DataAsset
{
    public float _AppStoreCut = 30;
    public float _GooglePlayCut = 30;
    public List<TaxCut> _TaxCuts = [];

    /// <summary>Counts the store's share and the tax of the currency, if it has one.</summary>
    public double GetPriceWithoutCharges(double price, string isoCurrency)
    {
        float tax = _TaxCuts.Find(cut => cut._CurrencyIsoCode == isoCurrency)._Cut;
        return price * (1 - _GooglePlayCut / 100) * (1 - tax / 100);
    }

    /// <summary>Both in percent.</summary>
    public record struct TaxCut
    {
        public string _CurrencyIsoCode;
        public float _Cut;
    }
}

using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Global;

namespace Entities.Economy;

/// <summary>The player's wallet with all currencies of the game.</summary>
public sealed class CurrencyManager : BaseCurrencyManager
{
    protected override void Initialize()
    {
        _CurrencyDefinitions = CurrencyDefinitionsTranslator.Instance.GetDefinitions();
        base.Initialize();

        // What a new player begins with is kept also when nothing of it changes.
        if (GetCurrencyDataStorage() is { SaveFileExists: false } storage)
            storage.Save();
    }
}

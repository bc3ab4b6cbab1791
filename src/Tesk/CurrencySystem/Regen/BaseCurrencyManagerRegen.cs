using Tesk.CurrencySystem.Global;

namespace Tesk.CurrencySystem.Regen;

/// <summary>The wallet of a game whose currencies refill.</summary>
public class BaseCurrencyManagerRegen : BaseCurrencyManager;

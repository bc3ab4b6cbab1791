using Engine.Assets;
using Tesk.Core.GlobalManager;
using Tesk.CurrencySystem;
using Tesk.CurrencySystem.Definitions;
using Tesk.CurrencySystem.Global;
using Tesk.CurrencySystem.Regen;
using Tesk.Timer;

namespace Tesk.Tests.CurrencySystem;

/// <summary>A game with timers and a wallet for three kinds of money.</summary>
public sealed class MoneyGame : IDisposable
{
    private readonly TeskGame _game;

    public MoneyGame()
    {
        _game = new TeskGame(MakeCurrencies);
        Start();
    }

    public CurrencyDefinitionInt Coins { get; private set; } = null!;

    public CurrencyDefinitionDouble Dust { get; private set; } = null!;

    public CurrencyDefinitionRegenInt Energy { get; private set; } = null!;

    public TeskGame Game => _game;

    public ICurrencyManager Manager => AGame.Service<ICurrencyManager>()!;

    public Wallet Wallet => Manager.GlobalWallet;

    public void Restart(TimeSpan closedFor = default)
    {
        _game.WallClock.Advance(closedFor);
        _game.Restart();
        Start();
    }

    public void Dispose() => _game.Dispose();

    private DataAsset[] MakeCurrencies()
    {
        Coins = new CurrencyDefinitionInt { _UniqueID = "coins", _InitialAmount = 100 };
        Dust = new CurrencyDefinitionDouble { _UniqueID = "dust" };
        Energy = new CurrencyDefinitionRegenInt { _UniqueID = "energy", _InitialAmount = 10, _RegenMax = 10, _RegenPerDay = 48 };
        return [new CurrencyDefinitionsTranslator { _Definitions = [Coins, Dust, Energy] }];
    }

    private void Start()
    {
        _game.Add(new LocalTimerManager());
        var manager = _game.Add(new BaseCurrencyManager { _CurrencyDefinitions = [Coins, Dust, Energy] });
        _game.Run(() => manager.Load(_ => { }));
    }
}

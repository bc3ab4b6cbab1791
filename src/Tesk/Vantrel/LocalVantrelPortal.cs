using Engine.Frames;
using Newtonsoft.Json;
using Tesk.Saving;

namespace Tesk.Vantrel;

/// <summary>The books of the game's own portal.</summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class LocalVantrelSave : ASaveObject
{
    [JsonProperty]
    public int Gold { get; set; }

    /// <summary>The prices of payments that wait for a yes, by their ids.</summary>
    [JsonProperty]
    public Dictionary<string, int> Open { get; private set; } = [];

    [JsonProperty]
    public HashSet<string> Paid { get; private set; } = [];

    public override void WriteDefaults() => (Gold, Open, Paid) = (LocalVantrelPortal.FULL_PURSE, [], []);
}

/// <summary>A purse of trial gold on this device, for everybody who has no portal. It costs nothing, and is filled up when it is empty.</summary>
/// <param name="onShown">Tells the player how much he has.</param>
public sealed class LocalVantrelPortal(CancellationToken life, Action<int>? onShown = null) : IVantrelPortal
{
    public const int FULL_PURSE = 10_000;

    private const string FILE = "local-portal";

    private readonly JsonDataStorage<LocalVantrelSave> _storage = new(FILE, kluc: null, autoLoad: true);

    public Action<bool>? LoginResult { get; set; }

    public Action<string, string>? PaymentResult { get; set; }

    public int UserID => 1;

    public string Token => "local";

    public int Gold
    {
        get => Save.Gold;
        set => Save.Gold = value;
    }

    private LocalVantrelSave Save => _storage.Data;

    public void SignIn(bool asksPlayer) => AnswerLater(() => LoginResult?.Invoke(true));

    public async Task<PortalAnswer> Handshake()
    {
        await Wait.NextFrame(life);
        return new PortalAnswer(200, """{ "game_rc": 1, "message": null }""");
    }

    public async Task<PortalAnswer> CreatePayment(PaymentItem item)
    {
        await Wait.NextFrame(life);
        string id = Guid.NewGuid().ToString();
        Save.Open.Clear();
        Save.Open[id] = item.Price;
        Save.Save();
        return new PortalAnswer(200, JsonConvert.SerializeObject(new { paymentId = id, next = "put" }));
    }

    /// <summary>Asked twice, it takes the gold once.</summary>
    public async Task<PortalAnswer> PutPayment(string paymentID)
    {
        await Wait.NextFrame(life);
        if (Save.Paid.Contains(paymentID))
            return new PortalAnswer(200);

        if (!Save.Open.TryGetValue(paymentID, out int price))
            return new PortalAnswer(404, "unknown payment");

        if (price > Save.Gold)
            return new PortalAnswer(424, "insufficient gold");

        Save.Open.Remove(paymentID);
        Save.Gold -= price;
        Save.Paid.Add(paymentID);
        Save.Save();
        return new PortalAnswer(200);
    }

    public void Follow(string paymentID) => AnswerLater(() => PaymentResult?.Invoke(paymentID, Save.Paid.Contains(paymentID) ? "purchase" : "cancel"));

    public void OpenTopUp(bool isWallet = false)
    {
        if (!isWallet || Save.Gold < FULL_PURSE / 2)
        {
            Save.Gold = FULL_PURSE;
            Save.Save();
        }

        if (isWallet)
            onShown?.Invoke(Save.Gold);
    }

    private void AnswerLater(Action answer)
    {
        WaitAndAnswer().Forget(nameof(LocalVantrelPortal));

        async Task WaitAndAnswer()
        {
            await Wait.NextFrame(life);
            answer();
        }
    }
}

using Newtonsoft.Json;

namespace Tesk.Vantrel;

/// <summary>An answer of the portal as it came.</summary>
/// <param name="Status">As in HTTP; 0 when no answer came.</param>
public sealed record PortalAnswer(int Status, string Body = "")
{
    public bool IsSuccess => Status is >= 200 and < 300;

    /// <summary>Whether nobody knows what the portal has done.</summary>
    public bool IsUncertain => Status is 0 or >= 500;
}

/// <summary>What a payment is for.</summary>
/// <param name="Sku">The portal's name of the item.</param>
/// <param name="Price">In gold.</param>
public sealed record PaymentItem(
    [property: JsonProperty("sku")] string Sku,
    [property: JsonProperty("name")] string Name,
    [property: JsonProperty("price")] int Price,
    [property: JsonProperty("image")] string Image,
    [property: JsonProperty("description")] string Description);

/// <summary>The portal that carries the game: it signs players in and takes their gold. It answers on a later frame, never inside a call.</summary>
public interface IVantrelPortal
{
    /// <summary>Takes whether the player is signed in now.</summary>
    Action<bool>? LoginResult { get; set; }

    /// <summary>Takes the id of a payment that is followed, and "purchase", "cancel" or another word for its end.</summary>
    Action<string, string>? PaymentResult { get; set; }

    /// <summary>0 when nobody is signed in.</summary>
    int UserID { get; }

    string? Token { get; }

    /// <param name="asksPlayer">Whether a page may open on which he signs in.</param>
    void SignIn(bool asksPlayer);

    /// <summary>Asks for the token of the maker's own service.</summary>
    Task<PortalAnswer> Handshake();

    Task<PortalAnswer> CreatePayment(PaymentItem item);

    /// <summary>Takes the gold. Only this call and the player himself, on the portal's pages, ever spend any.</summary>
    Task<PortalAnswer> PutPayment(string paymentID);

    /// <summary>Tells how a payment ends that is finished elsewhere, or whose answer was lost.</summary>
    void Follow(string paymentID);

    /// <summary>Leads the player to more gold.</summary>
    /// <param name="isWallet">Whether he only wants to see what he has.</param>
    void OpenTopUp(bool isWallet = false);
}

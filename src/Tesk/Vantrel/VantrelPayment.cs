using Newtonsoft.Json;
using Tesk.Saving;
using Tesk.View.Windows;

namespace Tesk.Vantrel;

/// <summary>How a payment in the portal's gold ended.</summary>
public enum VantrelPaymentOutcome
{
    Paid = 0,

    /// <summary>The player said no.</summary>
    Declined = 1,
    NotEnoughGold = 2,

    /// <summary>A newer payment took its place, or the player ended it on the portal's page.</summary>
    Cancelled = 3,
    Failed = 4,
}

/// <summary>
/// One payment from the first question to the moment in which the player has what he paid for. Whatever the portal answers,
/// and whenever, ends this payment and no other.
/// </summary>
[JsonObject(MemberSerialization.OptIn)]
public sealed class VantrelPayment
{
    private readonly TaskCompletionSource<VantrelPaymentOutcome> _end = new();

    /// <summary>The portal's name of it; empty before it has one.</summary>
    [JsonProperty]
    public string ID { get; internal set; } = "";

    /// <summary>What is paid for: a product of the store, or a place in the game.</summary>
    [JsonProperty]
    public string Location { get; init; } = "";

    /// <summary>In gold.</summary>
    [JsonProperty]
    public int Price { get; init; }

    /// <summary>Who pays. What he paid for is nobody else's.</summary>
    [JsonProperty]
    public int UserID { get; init; }

    /// <summary>The gold is gone.</summary>
    [JsonProperty]
    public bool IsPaid { get; internal set; }

    /// <summary>Somebody is about to grant what was paid for.</summary>
    public bool IsTaken { get; internal set; }

    public VantrelPaymentOutcome Outcome => _end.Task.IsCompleted ? _end.Task.Result : VantrelPaymentOutcome.Failed;

    internal bool IsOver => _end.Task.IsCompleted;

    /// <summary>The portal has been told to take the gold and has not answered yet.</summary>
    internal bool IsCharging { get; set; }

    internal WindowDetail? Question { get; set; }

    internal Task WhenOver => _end.Task;

    /// <returns>False when it had ended before.</returns>
    internal bool End(VantrelPaymentOutcome outcome) => _end.TrySetResult(outcome);
}

/// <summary>The payments that can still cost or give something.</summary>
public sealed class VantrelPaymentsSave : APersistentVariableSaveObjectDirty
{
    [JsonProperty]
    public List<VantrelPayment> Payments { get; private set; } = [];

    public override void WriteDefaults() => Payments = [];
}

/// <summary>The place in the save where open payments outlast the end of the game.</summary>
public sealed class VantrelPaymentsVariable : APersistentVariableDirty<VantrelPaymentsSave>;

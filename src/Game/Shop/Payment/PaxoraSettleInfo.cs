using Nerith.Migrate;

namespace Nerith.General;

/// <summary>The game's copy of the open payment, with a note of the store's receipt that was sent for it.</summary>
public sealed class PaxoraSettleInfo
{
    const string PPK_Signature = "_s", PPK_TransactionID = "_ti";

    public PaxoraType PaxoraType { get; private set; }
    public PaxoraStatus PaxoraStatus { get; private set; }
    public string PaxoraPaymentID { get; private set; } = "";

    /// <summary>1: a payment is open on another platform.</summary>
    public int PaxoraErrorCode { get; private set; }

    public bool HasPaxoraPaymentID => PaxoraPaymentID != "";

    static Preferences Prefs => Preferences.Game;

    /// <summary>
    /// Stores which purchase belongs to the payment, so that this is known after a restart. Called before the commit.
    /// </summary>
    public void Link(StorePurchase purchase)
    {
        if (!HasPaxoraPaymentID)
            return;
        Prefs.Set(PaxoraPaymentID + PPK_Signature, purchase.GetSignature());
        Prefs.Set(PaxoraPaymentID + PPK_TransactionID, purchase.TransactionId);
        Prefs.Save();
    }

    public void Unlink()
    {
        Prefs.Delete(PaxoraPaymentID + PPK_Signature);
        Prefs.Delete(PaxoraPaymentID + PPK_TransactionID);
        Prefs.Save();
    }

    public bool IsRelativePurchaseEventargs(StorePurchase purchase) => HasPaxoraPaymentID
        && Prefs.GetString(PaxoraPaymentID + PPK_TransactionID) == purchase.TransactionId
        && Prefs.GetString(PaxoraPaymentID + PPK_Signature) == purchase.GetSignature();

    public void Response(Api.Paxora.ResponseCheckTransaction check) =>
        Set(Read<PaxoraType>(check.PaxoraType), Read<PaxoraStatus>(check.PaxoraStatus), check.PaymentIdForPaxora,
            check.ErrorCode);

    public void Began(string paymentId) => Set(PaxoraType.credit, PaxoraStatus.start, paymentId);

    public void Completed() => Set(PaxoraType.credit, PaxoraStatus.complete, PaxoraPaymentID);

    /// <summary>Marks the open payment as complete if the server has booked it.</summary>
    /// <returns>Whether the server has booked it.</returns>
    public bool Completes(Api.Paxora.ResponseCheckTransaction check)
    {
        if (!HasPaxoraPaymentID || check.PaymentIdForPaxora != PaxoraPaymentID)
            return false;
        if (Read<PaxoraStatus>(check.PaxoraStatus) != PaxoraStatus.complete)
            return false;
        Completed();
        return true;
    }

    public void Deleted()
    {
        Unlink();
        Set(PaxoraType.none, PaxoraStatus.none, "");
    }

    public override string ToString() =>
        $"{{ PaxoraPaymentID:{PaxoraPaymentID}, PaxoraType:{PaxoraType}, PaxoraStatus:{PaxoraStatus}, PaxoraErrorCode:{PaxoraErrorCode} }}";

    static T Read<T>(string name) where T : struct, Enum =>
        Enum.GetValues<T>().FirstOrDefault(value => value.ToString() == name);

    void Set(PaxoraType type, PaxoraStatus status, string paymentId, int errorCode = 0)
    {
        PaxoraType = type;
        PaxoraStatus = status;
        PaxoraPaymentID = paymentId;
        PaxoraErrorCode = errorCode;
    }
}

// The server sends both by these names.
public enum PaxoraType { none, credit, bonus, exchange, payment }

public enum PaxoraStatus { none, start, confirm, order, complete, error, cancel }

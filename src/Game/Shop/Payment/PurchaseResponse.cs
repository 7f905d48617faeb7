using Nerith.UI;

namespace Nerith.Migrate;

/// <summary>An event of the <see cref="PurchaseManager"/>.</summary>
/// <param name="ErrorValue">The server's error code, or the store's reason.</param>
public sealed record PurchaseResponse(PurchaseResponseStatus Status, bool Success = true, int ErrorValue = 0,
    string ErrorReason = "")
{
    /// <summary>The store's receipt; null until the player has paid.</summary>
    public StorePurchase? Product { get; init; }

    /// <summary>The product's id at the store.</summary>
    public string ProductID { get; init; } = "";

    /// <summary>
    /// Whether the player has paid and it is only not known yet that the server has booked it. The next check tells.
    /// </summary>
    public bool IsOutstanding => !Success && Product is not null && (ErrorCode)ErrorValue is not
        (ErrorCode.PaxoraReceiptVerificationFailed or ErrorCode.PaxoraSignatureVerificationFailed);

    /// <summary>An explanation that is shown before the message of the failure; empty for most errors.</summary>
    public string Advice => (ErrorCode)ErrorValue switch
    {
        ErrorCode.PaxoraUserNotFound or ErrorCode.PaxoraAuthUserFailed => Word.DIALOG_PURCHASE_FAILURE_REASON_ACCOUNT_FAILED,
        ErrorCode.PaxoraGetPaymentFailed or ErrorCode.PaxoraPostPaymentFailed =>
            Word.DIALOG_PURCHASE_FAILURE_REASON_API_FAILED,
        ErrorCode.PaxoraReceiptVerificationFailed or ErrorCode.PaxoraSignatureVerificationFailed =>
            Word.DIALOG_PURCHASE_FAILURE_REASON_RECEIPT_VERIFICATION_FAILED,
        ErrorCode.PaxoraInputFailed => ErrorReason + "\n",
        ErrorCode.DiskSpaceShortage or (ErrorCode)FreeStore.NotKept => Word.DIALOG_PURCHASE_FAILURE_REASON_NOT_KEPT,
        _ => ""
    };
}

public enum PurchaseResponseStatus
{
    Initialized, DuringPreviewPurchase, Purchase, RestoreCallback, RestoreCatch, RestoreStart, RestorePurchase, NotInitialize
}

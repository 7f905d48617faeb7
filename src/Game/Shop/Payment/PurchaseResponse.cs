using Nerith.UI;

namespace Nerith.Migrate;

/// <summary>A step of the purchase engine.</summary>
/// <param name="ErrorValue">The server's error code, or the store's reason.</param>
public sealed record PurchaseResponse(PurchaseResponseStatus Status, bool Success = true, int ErrorValue = 0, string ErrorReason = "")
{
    /// <summary>There once the store has sold it.</summary>
    public StorePurchase? Product { get; init; }

    /// <summary>As the store names it.</summary>
    public string ProductID { get; init; } = "";

    /// <summary>What the player is told before the words of the failure itself; mostly nothing.</summary>
    public string Advice => (ErrorCode)ErrorValue switch
    {
        ErrorCode.PaxoraUserNotFound or ErrorCode.PaxoraAuthUserFailed => Word.DIALOG_PURCHASE_FAILURE_REASON_ACCOUNT_FAILED,
        ErrorCode.PaxoraGetPaymentFailed or ErrorCode.PaxoraPostPaymentFailed => Word.DIALOG_PURCHASE_FAILURE_REASON_API_FAILED,
        ErrorCode.PaxoraReceiptVerificationFailed or ErrorCode.PaxoraSignatureVerificationFailed =>
            Word.DIALOG_PURCHASE_FAILURE_REASON_RECEIPT_VERIFICATION_FAILED,
        ErrorCode.PaxoraInputFailed => ErrorReason + "\n",
        _ => ""
    };
}

public enum PurchaseResponseStatus
{
    Initialized, DuringPreviewPurchase, Purchase, RestoreCallback, RestoreCatch, RestoreStart, RestorePurchase, NotInitialize
}

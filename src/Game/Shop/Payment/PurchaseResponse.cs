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
        ErrorCode.PaxoraUserNotFound or ErrorCode.PaxoraAuthUserFailed =>
            "アカウントの認証に失敗しました。\n再起動後も継続して発生する場合は、\nお問い合わせにご連絡ください。\n",
        ErrorCode.PaxoraGetPaymentFailed or ErrorCode.PaxoraPostPaymentFailed =>
            "サーバーとの通信に失敗しました。\n継続して発生する場合は、お知らせをご確認ください。\n"
            + "再起動後も継続して発生する場合は、\nお問い合わせにご連絡ください。\n",
        ErrorCode.PaxoraReceiptVerificationFailed or ErrorCode.PaxoraSignatureVerificationFailed =>
            "レシートの検証に失敗しました。\n商品が付与されていない場合は、\nお問い合わせにご連絡ください。\n",
        ErrorCode.PaxoraInputFailed => ErrorReason + "\n",
        _ => ""
    };
}

public enum PurchaseResponseStatus
{
    Initialized, DuringPreviewPurchase, Purchase, RestoreCallback, RestoreCatch, RestoreStart, RestorePurchase, NotInitialize
}

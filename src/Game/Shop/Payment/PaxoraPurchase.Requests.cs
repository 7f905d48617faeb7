using Nerith.Api.User;
using Nerith.Migrate;
using Nerith.Networking;
using Failed = System.Action<Nerith.Networking.ResponseHeader>;

namespace Nerith.General;

// The calls for the steps of a payment. Each has a value only if it has succeeded; otherwise its failure action has run.
public static partial class PaxoraPurchase
{
    const int UnknownProduct = -1;

    /// <param name="paid">A purchase that the store has completed already, if the payment is begun for its
    /// receipt.</param>
    public static Observable<BeginPaxoraResponse> BeginPaxora(Failed onFailed, string productId, StorePurchase? paid,
        string methodName)
    {
        var product = Engine.ProductDatas?.Find(productId)?.ID ?? UnknownProduct;
        if (IsOrvex)
            return API.PayPurchaseOrvex(product).Failed(onFailed).Do(static _ => Info.Completed())
                .Select(static call => new BeginPaxoraResponse("", call.Response.UserData));
        var age = GamePlayerPrefs.Instance.GetInt(GamePlayerPrefs.ePlayerPrefsType.AgeType);
        return API.BeginPurchase(product, paid?.GetReceipt(), paid?.GetSignature(),
            Message(methodName, nameof(BeginPaxora)), age)
            .Failed(onFailed).Do(static call => Info.Began(call.Response.PaymentIdForPaxora))
            .Select(static call => new BeginPaxoraResponse(call.Response.PaymentIdForPaxora, UserData: null));
    }

    public static Observable<UserData?> CommitPaxora(Failed onFailed, StorePurchase paid, string methodName) =>
        Observable.Defer(() =>
        {
            Info.Link(paid);
            if (IsOrvex)
                return Observable.Return<UserData?>(null);
            var message = Message(methodName, nameof(CommitPaxora));
            return API.CommitPurchase(Info.PaxoraPaymentID, paid.GetReceipt(), paid.GetSignature(), message)
                .Failed(onFailed).Do(static _ => Info.Completed())
                .Select(static UserData? (call) => call.Response.UserData);
        });

    public static Observable<Unit> DeletePaxora(Failed onFailed, string message) =>
        API.DeletePayment(message).Failed(onFailed).Answered(static _ => Info.Deleted());

    /// <summary>
    /// Books a receipt that was left over: on the open payment if it belongs to that one, or else on a new one.
    /// </summary>
    /// <param name="paid">Null on the platform that pays with points.</param>
    public static Observable<UserData?> RestorePaxora(Failed onFailed, StorePurchase? paid)
    {
        if (IsOrvex || paid is null)
            return API.CommitTransaction(Info.PaxoraPaymentID, paid?.GetReceipt() ?? "", paid?.GetSignature() ?? "")
                .Failed(onFailed)
                .Do(static _ => Info.Unlink()).SelectMany(_ => API.UserGet().Failed(onFailed))
                .Select(static UserData? (call) => call.Response.UserData);
        var commit = CommitPaxora(onFailed, paid, nameof(RestorePaxora));
        return Info.IsRelativePurchaseEventargs(paid) ? commit
            : BeginPaxora(onFailed, paid.Product.StoreId, paid, nameof(RestorePaxora)).SelectMany(_ => commit);
    }
}

/// <param name="UserData">The new balance on the platform that pays with points, where no store is needed; otherwise
/// null.</param>
public sealed record BeginPaxoraResponse(string PaymentIdForPaxora, UserData? UserData);

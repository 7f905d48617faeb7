using Nerith.Networking;
using Nerith.UI;

namespace Nerith.General;

/// <summary>The payment that is open at the payment service, of which there is one at most.</summary>
public static partial class PaxoraPurchase
{
    const int OpenOnAnotherPlatform = 1;
    const string NotOpen = "none", WithMoney = "credit";

    /// <summary>Goes before everything that is paid for, and has a value only when the player may go on.</summary>
    public static Observable<Unit> CommonProccess(Action<ResponseHeader> onFailed, string methodName) =>
        API.CheckTransaction($"{methodName} CommonProccess").Failed(onFailed).SelectMany(check =>
        {
            var open = check.Response;
            if (open.UserData is { } user)
                LocalUser.Instance.UpdateUser(user);
            if (open.ErrorCode == OpenOnAnotherPlatform)
                return SendAway();
            if (open.PaxoraStatus is "" or NotOpen)
                return Observable.ReturnUnit();
            return open.PaxoraType == WithMoney
                ? NotBuilt.Yet("settling a purchase of the store that broke off", Observable.Empty<Unit>())
                : API.DeletePayment($"NormalizePaxoraStatusCommon Info.PaxoraStatus:{open.PaxoraStatus} call by {methodName}")
                    .Failed(onFailed).AsUnitObservable();
        });

    static Observable<Unit> SendAway() => Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE,
            "別プラットフォームで未決済の購入情報が存在する為、\n現在のプラットフォームでプレイ頂けません。\n"
            + "決済中のプラットフォームで再ログインをして頂き\n決済を完了してください", isOverDialog: true)
        .Do(static _ => LevelManager.Instance.ResetToFirstScene()).IgnoreElements();
}

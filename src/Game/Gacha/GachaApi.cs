using Nerith.Api.Gacha;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>The gacha's calls to the server.</summary>
public static class GachaApi
{
    public static IDisposable GachaGet(Action<ResponseGet> succeeded) =>
        API.GachaGet().Subscribe(request => succeeded(request.Response));

    /// <param name="failed">Runs when the server has refused the draw. The reason is shown to the player by
    /// then.</param>
    public static IDisposable GachaDraw(ApiGacha entry, Action<ResponseDraw> succeeded, Action? failed = null) =>
        PaxoraPurchase.CommonProccess(header => Refuse(header, entry, failed), nameof(GachaDraw))
            .SelectMany(_ =>
            {
                var call = API.GachaDraw(entry.GachaSellId).Failed(header => Refuse(header, entry, failed));
                UnseenDraw.Note(call.Call, entry);
                return call;
            })
            .Subscribe(request =>
            {
                var draw = request.Response;
                // The reported event compares with the balance before the draw, so it comes before the update.
                PyrelleUtilities.GachaDraw(entry.GachaId, draw);
                LocalUser.Instance.UpdateUser(draw.UserData);
                InAppReviewCondition.DrawGacha(entry, draw.ResultList);
                succeeded(draw);
            });

    static void Refuse(ResponseHeader header, ApiGacha entry, Action? failed)
    {
        failed?.Invoke();
        if (header.ErrorCode == (int)ErrorCode.ChargedStonesAreRunningShort)
            Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, $"{entry.CostName()}が足りません\nタイトルに戻ります。")
                .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene());
        else
            ResStatusHandler.SimpleFailed(header);
    }
}

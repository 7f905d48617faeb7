/*
 * Fetches the pages of the present box, sends receipts and shows what was gained. The view asks
 * through OnReceive and PageAsked, which are set before its OnAwake, and gets its rows back
 * through Preparation. A receipt runs as a routine behind the touch guard: the purchase process
 * has to succeed, then the request is sent, the gains are shown, and the list is redrawn from the
 * same answer without another fetch. The home badge is updated whenever box data arrives.
 */
using Nerith.Api.Presentbox;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// The present box: presents that can be received, and the history of received ones, a page at a time.
/// </summary>
public sealed class PresentboxPresenter : UIPresenter<ResponseGet>
{
    [Authored] readonly PresentboxView view = null!;
    [Authored] readonly Scenode touchGuard = null!;

    /// <summary>The running request for a page. A new request cancels it.</summary>
    readonly SerialDisposable fetching = new();

    protected override void OnAwake(ResponseGet data)
    {
        // Ends a request that is still running when this presenter goes.
        fetching.AddTo(this);
        view.OnReceive = present =>
            Run(Receive(API.PresentReceive(view.PageIndex, present.Id), isAll: false));
        view.PageAsked = Fetch;
        view.OnAwake();
        SetPresentData(data.PresentList, data.PresentCnt + data.LimitedPresentCnt, page: 1);
        // Asks for the page afresh; the data drawn above fills the screen until the answer comes.
        Fetch(ePresentType.Present, page: 1);
    }

    void ReceiveAll() => Run(Receive(API.PresentAllReceive(page: 1, presents: null), isAll: true));

    /// <summary>
    /// Replacing the subscription keeps a late answer for an earlier tab or page from overwriting
    /// the one chosen last.
    /// </summary>
    void Fetch(ePresentType tab, int page) => fetching.Disposable = (tab == ePresentType.History
        ? API.PresentHistory(page).Answered(history => view.Preparation(tab, history.PresentList, history.HistoryCnt, page))
        : API.PresentBoxGet(page).Answered(box =>
            SetPresentData(box.PresentList, box.PresentCnt + box.LimitedPresentCnt, page)))
        .Subscribe();

    void SetPresentData(IReadOnlyList<Present> presents, int total, int page)
    {
        var user = LocalUser.Instance;
        // The call takes all four counts at once, so the other three are handed back as they are
        // and just the present total is new.
        user.UpdateHomeBadge(user.ReceiveBeginnerMissionCount.CurrentValue, user.ReceiveMissionCount.CurrentValue,
            user.IsUpdateGacha.CurrentValue ? 1 : 0, total);
        view.Preparation(ePresentType.Present, presents, total, page);
    }

    IEnumerator<Wait> Receive(RequestObject<ResponseReceive> call, bool isAll)
    {
        // Stays false if the purchase process ends without a value. The receipt is then not sent,
        // but the guard is still lifted.
        var isSettled = false;
        touchGuard.ActiveSelf = true;
        yield return Wait.For(PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, nameof(Receive))
            .Do(_ => isSettled = true));
        if (isSettled)
            yield return Wait.For(Handover.Receive(call, touchGuard, answer => GetAnimationShow(answer, isAll)));
        touchGuard.ActiveSelf = false;
    }

    IEnumerator<Wait> GetAnimationShow(ResponseReceive answer, bool isAll)
    {
        if (!isAll || answer.PresentReceivedList.Count > 0)
            PyrelleUtilities.PresentReceive(answer);
        yield return Wait.For(new Handover(answer).Show(() => OpenGains(answer, isAll)));
        // The notice about presents left behind waits until the gains have been shown, and the
        // list is redrawn after it.
        var outcome = (eNotReceiveType)answer.NotReceiveType;
        if (outcome != eNotReceiveType.AllReceived)
            yield return Dialog.WaitForNotice(Word.DIALOG_TILE_CONFIRM,
                outcome == eNotReceiveType.PartNotReceived ? Word.PRESENT_PARTS_RECEIVED : Word.PRESENT_NOT_RECEIVED);
        // Receiving everything returns the first page, so the view goes back to page 1. A single
        // receipt was asked for with the current page and stays on it.
        SetPresentData(isAll ? answer.PresentFirstPageList : answer.PresentList,
            answer.PresentCnt + answer.LimitedPresentCnt,
            isAll ? 1 : view.PageIndex);
    }

    /// <summary>Shows the received presents; null if each of them is shown on a screen of its own.</summary>
    static UIView? OpenGains(ResponseReceive answer, bool isAll)
    {
        var gains = new PresentboxAnimationArgument(answer);
        if (gains.PresentItemList.Count == 0)
            return null;
        // The pattern matches exactly one received present. Receiving everything uses the list
        // screen even if it brought just one.
        return !isAll && answer.PresentReceivedList is [{ RewardList: var only }]
            ? MainCanvas.AddPresentBoxAnimationView(new((eRewardTypes)only.RewardType, only.RewardId, only.Quantity))
            : MainCanvas.AddPresentAllGetAnim(gains);
    }
}

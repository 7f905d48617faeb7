/*
 * Draws a page of the present box or of its history and turns taps into callbacks. It fetches
 * nothing itself: a change of tab asks for page 1 and a change of page for that page, both through
 * PageAsked, and Preparation then draws the rows that come back. Each row is handed OnReceive as
 * it is filled, so the callback must be set before the first drawing.
 */
using Nerith.Api.Presentbox;

namespace Nerith.UI;

public sealed class PresentboxView : UIView
{
    /// <summary>The number of rows on a page, which the server decides.</summary>
    const int present_num = 20;

    [Authored] readonly ToggleGroupEx tabs = null!;
    [Authored] readonly CellList list = null!;
    [Authored] readonly PageInfo pageInfo = null!;
    [Authored] readonly Button allButton = null!;
    [Authored] readonly BadgeModel presentBadge = null!;
    [Authored] readonly Scenode numberPlate = null!, presentNone = null!;
    [Authored] readonly Text presentNum = null!, targetNum = null!, noneText = null!;

    /// <summary>
    /// Follows the toggles and not what was last drawn, so turning a page asks for the tab the
    /// player chose.
    /// </summary>
    ePresentType tab;

    public Action<ePresentType, int>? PageAsked { get; set; }

    public Action<Present>? OnReceive { get; set; }

    public int PageIndex => pageInfo.PageNum;

    public override void OnAwake()
    {
        tabs.OnChange += toggle =>
        {
            // The toggle's place among its siblings is cast to the type, so the toggles in the
            // scene must stand in the order of the enum's values.
            tab = (ePresentType)toggle!.Node.SiblingIndex;
            PageAsked?.Invoke(tab, 1);
        };
        pageInfo.SetUpdatePageAction(() => PageAsked?.Invoke(tab, PageIndex));
    }

    /// <param name="total">The number of rows on all pages.</param>
    public void Preparation(ePresentType shown, IReadOnlyList<Present> presents, int total, int page)
    {
        var isBox = shown == ePresentType.Present;
        list.Show<PresentRow>(presents.Count, (row, index) => row.Init(presents[index], shown, OnReceive));
        // Rounds up: 41 presents give (41 + 19) / 20 = 3 pages. An empty list gives 0, which is
        // raised to the first page.
        pageInfo.PageLimit = Math.Max((total + present_num - 1) / present_num, PageInfo.MinPage);
        // Comes after the limit, so that the page is set against the new number of pages.
        pageInfo.SetPage(page, isRelative: false);
        allButton.Interactable = isBox && presents.Count > 0;
        presentNone.ActiveSelf = presents.Count == 0;
        noneText.Value = isBox ? "受け取れるプレゼントはありません" : "受け取り履歴はありません";
        numberPlate.ActiveSelf = isBox;
        // The badge and the counts tell what can still be received, so the history, whose total
        // counts received presents, leaves them alone.
        if (!isBox)
            return;
        presentBadge.SetCount(total);
        presentNum.Value = $"{total}";
        // Counts the rows of this page alone: of 41 presents, the third page shows 1.
        targetNum.Value = $"{presents.Count}";
    }
}

/// <summary>A row of the present box or of its history.</summary>
public sealed class PresentRow : Component
{
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Text rewardName = null!, info = null!, limitLabel = null!, limit = null!;
    [Authored] readonly Scenode button = null!, received = null!;

    Action? receive;

    public void Init(Present present, ePresentType tab, Action<Present>? onReceive)
    {
        var reward = present.RewardList;
        var isTaken = tab == ePresentType.History;
        // Replaced on each Init, so that the button acts on the present now shown even if the row
        // is filled again.
        receive = () => onReceive?.Invoke(present);
        itemIcon.SetItem(reward);
        var name = MasterData.GetRewardName((eRewardTypes)reward.RewardType, reward.RewardId);
        // Line breaks are taken out for the row, and a missing name becomes an empty text.
        rewardName.Value = MessageUtility.ExcludeLinefeed(name) ?? "";
        info.Value = MasterData.ReasonPresent(present);
        limitLabel.Value = isTaken ? "受取日時" : "受取期限";
        limit.Value = isTaken ? present.ReceiveAt : present.ReceiveLimitAt is "" ? "なし" : present.ReceiveLimitAt;
        button.ActiveSelf = !isTaken;
        received.ActiveSelf = isTaken;
    }

    void Receive() => receive?.Invoke();
}

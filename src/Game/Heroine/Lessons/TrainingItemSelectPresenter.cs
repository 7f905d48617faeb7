using Nerith.Networking;
using Nerith.Training;
using Nerith.Tutorial;
using Nerith.UI.SHOP;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>How many of which item are to charge the lessons, and how far that reaches.</summary>
public sealed class TrainingItemSelectPresenter : UIPresenter<TrainingItemSelectPresenter.Context>
{
    /// <param name="Decided">Takes what was chosen; it may be nothing.</param>
    /// <param name="ForceUpdate">Shows the lessons anew when the growth pass has ended meanwhile.</param>
    public sealed record Context(TrainingData Data, Action<IReadOnlyCollection<TrainingItemData>> Decided, Action ForceUpdate);

    [Authored] readonly Text remainingTimeText = null!, maxTimeText = null!;
    [Authored] readonly Slider beforeSlider = null!, afterSlider = null!;
    [Authored] readonly TrainingItemInfo originalItemInfo = null!;
    [Authored] readonly Button okButton = null!;

    readonly List<TrainingItemInfo> listItemInfo = [];
    Context context = null!;
    bool isValidPass;

    protected override void OnAwake(Context data)
    {
        context = data;
        isValidPass = Lessons.ValidAccelerationPass;
        foreach (var row in MasterData.GetMTrainingItemAll())
        {
            var info = originalItemInfo.Another();
            info.Node.Name = $"item{row.ItemId}";
            info.SetItem(row);
            info.OnClick = ElementClickEvent;
            info.OnClickPurchaseButton = Purchase;
            listItemInfo.Add(info);
        }
        beforeSlider.Value = Share(Lessons.RemainingChargedTime(data.Data));
        SetTime();
        if (TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_LessonItemSet))
            Run(ShowTutorial());
    }

    void OpenShop() => MissionUtility.GoToShop(ShopCategoryType.Ether);

    void Charge()
    {
        if (!HasPassEnded())
            baseView.CloseThen(() => context.Decided([.. listItemInfo.Where(static row => row.Amount > 0)
                .Select(static row => new TrainingItemData(row.ItemId, row.Amount))]));
    }

    static float Share(long seconds) => Math.Min((float)seconds / Lessons.MaxChargeTime, 1);

    /// <summary>The charge with all that is chosen, without one of the rows.</summary>
    long CalcAfterChargedTime(TrainingItemInfo? excluded = null) =>
        Lessons.RemainingChargedTime(context.Data)
        + listItemInfo.Where(row => row != excluded).Sum(static row => row.Amount * row.Seconds);

    void SetTime()
    {
        var (now, after, most) = (Lessons.RemainingChargedTime(context.Data), CalcAfterChargedTime(), Lessons.MaxChargeTime);
        // What is held beyond the most, since the pass has ended, stays.
        remainingTimeText.Value = Lessons.RemainTimeFormat(Math.Max(now, Math.Min(after, most)));
        maxTimeText.Value = $"/ {Lessons.RemainTimeFormat(most)}";
        afterSlider.Value = Share(after);
        okButton.Interactable = listItemInfo.Exists(static row => row.Amount > 0);
    }

    void ElementClickEvent(TrainingItemInfo row, int step)
    {
        if (HasPassEnded())
            return;
        if (row.Stock < 1)
        {
            Dialog.Instance.AddHintDialog(HintType.LessonItem, OpenShop).Subscribe().AddTo(this);
            return;
        }
        var room = Lessons.MaxChargeTime - CalcAfterChargedTime(row);
        row.Amount = Math.Clamp(row.Amount + step, 0, Math.Min(row.Stock, LessonRules.UsefulItems(room, row.Seconds)));
        SetTime();
    }

    /// <summary>With the pass, all times on show have changed.</summary>
    bool HasPassEnded()
    {
        if (!isValidPass || Lessons.ValidAccelerationPass)
            return false;
        Dialog.Instance.AddConfirmDialog("確認", "育成ブーストの期限が切れているため更新します", "O K")
            .Subscribe(_ => baseView.CloseThen(context.ForceUpdate)).AddTo(this);
        return true;
    }

    /// <summary>Leads to the goods that are this item, if it is on sale for gold.</summary>
    void Purchase(TrainingItemInfo row) => API.ShopGet(0).Subscribe(call =>
    {
        var goods = call.Response.GoodsList;
        var wanted = ShopCommon.FindGoods(goods, ShopCategoryType.Ether, row.ItemId) is { LimitCount: not 0 } offer ? offer.Id : -1;
        MainCanvas.Instance.DeleteAllOverlayView();
        Header.Instance.SetSection(Section.Shop, isCallOnValueChanged: false);
        MainCanvas.AddShopView(new(new ShopData(goods, ShopCategoryType.Ether), wanted, TransitionType.FromNormalShop))
            ?.AddCloseComplateCallback = static () => Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: false);
    }).AddTo(this);

    IEnumerator<Wait> ShowTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(baseView));
        if (listItemInfo.Find(static row => row.Stock > 0) is not { } held)
            yield break;
        yield return Wait.For(Pointing.PointAtOverlay(held.PlusButton));
        yield return Wait.For(Pointing.PointAtOverlay(okButton));
    }
}

/// <summary>A charge item: what one of it charges, how many the player has, and how many she has chosen.</summary>
public sealed class TrainingItemInfo : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text itemName = null!, chargeValue = null!, amountText = null!, stockText = null!;
    [Authored] readonly Scenode counter = null!, notSelectable = null!;

    int amount;

    [Authored] public Button PlusButton { get; } = null!;

    public int ItemId { get; private set; }

    /// <summary>What one of it charges now.</summary>
    public long Seconds { get; private set; }

    public int Stock { get; private set; }

    public int Amount
    {
        get => amount;
        set => amountText.Value = $"{amount = value}";
    }

    public Action<TrainingItemInfo, int>? OnClick { get; set; }

    public Action<TrainingItemInfo>? OnClickPurchaseButton { get; set; }

    public void SetItem(MTrainingItem row)
    {
        ItemId = row.ItemId;
        Seconds = LessonRules.ChargeOf(row, count: 1, Lessons.ValidAccelerationPass);
        Stock = LocalUser.Instance.GetTUserItemInventoryFromItemID(row.ItemId)?.Quantity ?? 0;
        icon.ShowBare(ItemIconType.Item, row.ItemId);
        itemName.Value = MasterData.GetMItem(row.ItemId)?.Name ?? "";
        chargeValue.Value = $"+{Lessons.RemainTimeFormat(Seconds)}";
        stockText.Value = $"/ {Stock:N0}";
        counter.ActiveSelf = Stock > 0;
        notSelectable.ActiveSelf = Stock == 0;
        Amount = 0;
    }

    void Change(int step) => OnClick?.Invoke(this, step);

    void ClickPurchaseButton() => OnClickPurchaseButton?.Invoke(this);
}

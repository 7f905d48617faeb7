using Nerith.Networking;
using Nerith.Training;
using Nerith.Tutorial;
using Nerith.UI.SHOP;
using Lessons = Nerith.Training.Utility;

namespace Nerith.UI;

/// <summary>Lets the player choose the items that charge the lessons, and shows how long the charge will last.</summary>
public sealed class TrainingItemSelectPresenter : UIPresenter<TrainingItemSelectPresenter.Context>
{
    /// <param name="Decided">Called with the chosen items, of which there may be none.</param>
    /// <param name="ForceUpdate">
    /// Called when the growth boost has ended meanwhile: the times on the lessons' screen are outdated.
    /// </param>
    public sealed record Context(TrainingData Data, Action<IReadOnlyCollection<TrainingItemData>> Decided, Action ForceUpdate);

    [Authored] readonly Text remainingTimeText = null!, maxTimeText = null!, lostTimeText = null!;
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

    /// <summary>The charge in seconds with all items that are chosen, except those of one row.</summary>
    long CalcAfterChargedTime(TrainingItemInfo? excluded = null) =>
        Lessons.RemainingChargedTime(context.Data)
        + listItemInfo.Where(row => row != excluded).Sum(static row => row.Amount * row.Seconds);

    void SetTime()
    {
        var now = Lessons.RemainingChargedTime(context.Data);
        var after = CalcAfterChargedTime();
        var most = Lessons.MaxChargeTime;
        // A boost that has ended may leave more charge than can be held now. The player keeps it.
        remainingTimeText.Value = Lessons.RemainTimeFormat(Math.Max(now, Math.Min(after, most)));
        maxTimeText.Value = $"/ {Lessons.RemainTimeFormat(most)}";
        // The last item may hold more than there is room for.
        lostTimeText.Value = after > most && after > now
            ? $"{Lessons.RemainTimeFormat(after - Math.Max(now, most))} はあふれます" : "";
        afterSlider.Value = Share(after);
        okButton.Interactable = listItemInfo.Exists(static row => row.Amount > 0);
        foreach (var row in listItemInfo)
            row.SetMost(MostOf(row));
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
        row.Amount = Math.Clamp(row.Amount + step, 0, MostOf(row));
        SetTime();
    }

    /// <summary>How many of an item can be chosen beside what is chosen of the others.</summary>
    int MostOf(TrainingItemInfo row) => Math.Min(row.Stock,
        LessonRules.UsefulItems(Lessons.MaxChargeTime - CalcAfterChargedTime(row), row.Seconds));

    /// <summary>Tells the player when the growth boost has ended, which changes all times here, and closes the window.</summary>
    bool HasPassEnded()
    {
        if (!isValidPass || Lessons.ValidAccelerationPass)
            return false;
        Dialog.Instance.AddConfirmDialog(Word.DIALOG_TILE_CONFIRM, "育成ブーストの期限が切れているため更新します", "O K")
            .Subscribe(_ => baseView.CloseThen(context.ForceUpdate)).AddTo(this);
        return true;
    }

    /// <summary>Opens the shop at a charge item, if that is on sale for gold.</summary>
    void Purchase(TrainingItemInfo row) => API.ShopGet(0).Subscribe(call =>
    {
        var goods = call.Response.GoodsList;
        var offer = ShopCommon.FindGoods(goods, ShopCategoryType.Ether, row.ItemId);
        var wanted = offer is { LimitCount: not 0 } ? offer.Id : -1;
        MainCanvas.Instance.DeleteAllOverlayView();
        Header.Instance.SetSection(Section.Shop, isCallOnValueChanged: false);
        MainCanvas.AddShopView(new(new ShopData(goods, ShopCategoryType.Ether), wanted, TransitionType.FromNormalShop))
            ?.AfterClose += static () => Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: false);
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

/// <summary>A charge item: what one of it charges, how many the player has, and how many are chosen.</summary>
public sealed class TrainingItemInfo : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text itemName = null!, chargeValue = null!, amountText = null!, stockText = null!;
    [Authored] readonly Scenode counter = null!, notSelectable = null!;
    [Authored] readonly Button minusButton = null!, minus10Button = null!, plus10Button = null!;

    int amount;

    [Authored] public Button PlusButton { get; } = null!;

    public int ItemId { get; private set; }

    /// <summary>Seconds that one item charges, including a running growth boost.</summary>
    public long Seconds { get; private set; }

    public int Stock { get; private set; }

    public int Amount
    {
        get => amount;
        set
        {
            amount = value;
            amountText.Value = $"{value}";
        }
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

    /// <summary>Switches off the buttons that would change nothing.</summary>
    public void SetMost(int most)
    {
        minusButton.Interactable = minus10Button.Interactable = Amount > 0;
        PlusButton.Interactable = plus10Button.Interactable = Amount < most;
    }

    void Change(int step) => OnClick?.Invoke(this, step);

    void ClickPurchaseButton() => OnClickPurchaseButton?.Invoke(this);
}

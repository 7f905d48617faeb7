using Nerith.Api.Exchange;
using Nerith.UI;
using Nerith.UI.SHOP;

namespace Nerith.General;

/// <summary>
/// Asks for an amount to use, buy or exchange. Its template has all panels, hidden at first. Each <c>Set…</c> method
/// shows the ones that it needs, and adds to <see cref="UpdateAction"/> how they change with the amount.
/// </summary>
public sealed partial class AmountDialogView : CountDialogView
{
    const int MostAmount = 9999;

    [Authored] readonly Text title = null!, subjectName = null!, subjectText = null!;
    [Authored] readonly ItemIcon itemIcon = null!, subjectIcon = null!, rewardIcon = null!, exchangeMaterialIcon = null!;
    [Authored] readonly Scenode panelItemTopObject = null!, subject = null!, bundleMark = null!, tierMark = null!;
    [Authored] readonly Scenode arrowObject = null!, panelNumSelect = null!, btnCancel = null!;
    [Authored] readonly ChangeRow possessions = null!, tier = null!, allGems = null!;

    bool isSetZero;
    int? payable;

    /// <summary>Updates the open panels after a change of the amount.</summary>
    event Action? UpdateAction;

    protected override int Least => isSetZero ? 0 : 1;

    protected override bool IsSetMaxAmountColor => payable is { } most ? Amount > most : Limit < 1;

    public static int GetNumberOfPossession(eRewardTypes type, int id) => new BuyItem(type, id, quantity: 1).Held ?? 0;

    /// <summary>Counts something that the player owns.</summary>
    public void Set(string titleText, AmountDialogArgument argument, int startValue, int limitValue, bool isSetZero)
    {
        title.Value = titleText;
        this.isSetZero = isSetZero;
        if (!subject.ActiveSelf && argument.ItemName.Length > 0)
            ShowSubject(argument.ItemName, argument.ItemDetail);
        panelItemTopObject.ActiveSelf = !subject.ActiveSelf;
        var icon = subject.ActiveSelf ? subjectIcon : itemIcon;
        icon.SetItem(argument.IconType, argument.ItemID);
        icon.DisableQuantity();
        CountWithTutorial(startValue, limitValue);
    }

    /// <summary>Counts goods of a shop.</summary>
    public void Set(string titleText, IReadOnlyList<BuyItem> rewards, string productName, string productDetail,
        int startValue, int limitValue)
    {
        ShowGoods(titleText, rewards, productName, productDetail);
        if (rewards is [var only])
            OpenPossessions(only);
        CountWithTutorial(startValue, limitValue);
    }

    public void Set(Exchange exchange, int startValue, int limitValue)
    {
        title.Value = "交換";
        panelItemTopObject.ActiveSelf = arrowObject.ActiveSelf = true;
        var gain = exchange.RewardList[0];
        Multiply(itemIcon, new((eRewardTypes)gain.RewardType, gain.RewardId, gain.RewardQuantity));
        foreach (var cost in exchange.ConsumeList)
        {
            var icon = exchangeMaterialIcon.Another();
            icon.Node.SiblingIndex = arrowObject.SiblingIndex;
            Multiply(icon, new((eRewardTypes)cost.ConsumeType, cost.ConsumeId, cost.ConsumeQuantity));
        }
        Count(startValue, Math.Min(limitValue, MostAmount));

        void Multiply(ItemIcon icon, BuyItem each)
        {
            each.ShowIn(icon);
            UpdateAction += () => icon.SetQuantity(each.quantity * Amount, immediate: true);
        }
    }

    /// <summary>Only shows what goods contain, without asking for an amount.</summary>
    public void SetGoodsInfoOnly(string titleText, IReadOnlyList<BuyItem> rewards, string productName, string productDetail)
    {
        ShowGoods(titleText, rewards, productName, productDetail);
        panelNumSelect.ActiveSelf = BtnOk.Node.ActiveSelf = false;
        btnCancel.Below<Text>()!.Value = Word.DIALOG_CLOSE;
        if (rewards is [var first, _, ..])
            OpenPossessions(first);
        ShowOutcome();
    }

    /// <summary>Counts tiers of the season pass to buy. The amount can be higher than the player can pay.</summary>
    public void SetTierPurchase(int startRank, int startCrystal)
    {
        const int price = GameDefine.BATTLEPASS_GEM_PURCHASE;
        title.Value = "パスLv購入";
        tierMark.ActiveSelf = true;
        subjectIcon.Node.ActiveSelf = false;
        ShowSubject("シーズンパスのパスLv", $"上げるパスLvの数を選択してください。\n1Lvにつき {CrystalName} {price}個を使用します。");
        payable = startCrystal / price;
        UpdateAction += () =>
        {
            tier.Show(startRank, startRank + Amount);
            allGems.Show(startCrystal, startCrystal - Amount * price);
        };
        Count(1, GameDefine.BATTLEPASS_RANK_MAX - startRank);
    }

    /// <summary>If the player can pay for none, the amount is still 1, so that the cost is shown.</summary>
    protected override int Bounded(int value) => Math.Max(Math.Min(value, Limit), Least);

    protected override void ShowOutcome() => UpdateAction?.Invoke();

    void CountWithTutorial(int startValue, int limitValue)
    {
        Count(startValue, Math.Min(limitValue, MostAmount));
        Node.Get<AmountDialogPresenter>()!.ShowPlusTutorial();
    }

    void ShowSubject(string name, string text)
    {
        subject.ActiveSelf = true;
        subjectName.Value = name;
        subjectText.Value = text;
    }

    /// <summary>Shows a single reward beside the name of the goods, and several ones in a row below it.</summary>
    void ShowGoods(string titleText, IReadOnlyList<BuyItem> rewards, string name, string detail)
    {
        title.Value = titleText;
        ShowSubject(MessageUtility.ExcludeLinefeed(name)!, MessageUtility.DescriptionReplace(detail));
        var isBundle = rewards.Count != 1;
        bundleMark.ActiveSelf = isBundle;
        subjectIcon.Node.ActiveSelf = !isBundle;
        rewardIcon.Node.Parent!.ActiveSelf = rewards.Count > 1;
        foreach (var reward in rewards)
            reward.ShowIn(isBundle ? rewardIcon.Another() : subjectIcon);
    }

    void OpenPossessions(BuyItem item)
    {
        if (item.Held is not { } held)
            return;
        if (bundleMark.ActiveSelf)
            possessions.Label = $"{MasterData.GetRewardName(item.type, item.id)}の所持数";
        UpdateAction += () => possessions.Show(held, held + (long)item.quantity * Amount);
    }
}

/// <summary>What the dialog counts. If it has no name, only its icon is shown.</summary>
public sealed record AmountDialogArgument(int ItemID, string ItemName, string ItemDetail,
    ItemIconType IconType = ItemIconType.Item);

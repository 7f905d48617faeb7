using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;
using Nerith.UI.SHOP;

namespace Nerith.General;

public sealed partial class Header
{
    /// <summary>Sets what the shop shows when it is opened the next time.</summary>
    public void SetShopOpenCondition(ShopOpenCondition? condition) =>
        Sections.Entrance<ShopSection>().ShopOpenCondition = condition;
}

/// <summary>
/// The shops in the main menu, which open over the present scene. A mark shows that the limited-time shop is open.
/// </summary>
public sealed class ShopSection : SectionEntrance<ShopListView>
{
    public ShopOpenCondition? ShopOpenCondition { get; set; }

    public override Section Section => Section.Shop;

    public override void Chosen() => ShopListView.IsToggleTransition = true;

    public override void ShowNews(SectionButton button) =>
        button.Notice.ActiveSelf = TimeEx.IsRunningUntil(LocalUser.Instance.CloseAtLimitedShop.CurrentValue);

    /// <summary>Asks the server for the goods. The present screens stay until the answer has come.</summary>
    public override bool Enter(Arguments? wish)
    {
        var hasCome = false;
        API.ShopGet(0).Subscribe(request =>
        {
            hasCome = true;
            OpenShop(request.Response.GoodsList);
        }, _ =>
        {
            if (!hasCome)
                Menu.Abandon();
        }).AddTo(this);
        return true;
    }

    void OpenShop(IReadOnlyList<Api.Shop.Goods> goods)
    {
        var wish = ShopOpenCondition ?? new(ShopCategoryType.PaidCrystal);
        ShopOpenCondition = null;
        var data = new ShopData(goods, wish.EShopCategoryType, wish.Match);
        var isLacking = ShopCommon.IsLackPurchaseID(goods, wish.PurchaseID);
        MainCanvas.Instance.DeleteAllView();
        if (isLacking)
            ShopListView.LackDialog().Subscribe();
        Open(data, isLacking ? -1 : wish.PurchaseID);
        Header.Instance.ChangeHeaderMode(HeaderMode.UITop);
        Menu.ClearChangeToFunctionArgumentData();
        HideTips();
    }

    static void Open(ShopData data, int purchaseId)
    {
        switch (data.EShopType)
        {
            case ShopType.Normal:
                MainCanvas.AddShopView(new ShopToggleGroupPresenter.Context(data, purchaseId));
                break;
            case ShopType.TimeLimited:
                MainCanvas.AddShopView(new ShopToggleGroupPresenter.Context(data));
                break;
            case ShopType.RankMedal:
                MainCanvas.AddRankMedalShopView(new RankMedalShopPresenter.Context(data, HeaderMode.UITop));
                break;
            case ShopType.EventPoint:
                MainCanvas.AddEventPointShopView(
                    new EventPointShopPresenter.Context(QuestKind.EventId, data, HeaderMode.UITop));
                break;
        }
    }
}

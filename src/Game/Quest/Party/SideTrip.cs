using Google.Protobuf.Collections;
using Nerith.Api.Shop;
using Nerith.Networking;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>
/// The way from the windows before a battle to a shop or the formation, and back. Those are content screens, so all overlays go
/// for the time and are then rebuilt. They stay until the server has answered: without an answer, nothing has to be restored.
/// </summary>
/// <param name="restoreView">Opens the windows anew; the last of them takes the loading screen away.</param>
/// <param name="failed">The trip has not begun, and the windows are still there.</param>
/// <param name="shopEntry">Decides which ways out the shop's header offers.</param>
sealed class SideTrip(Action restoreView, Action failed, TransitionType shopEntry)
{
    const int AnyGoods = -1;

    /// <summary>Follows a recovery dialog's way to a shop, if the player has chosen one.</summary>
    public void Follow(StaminaItemSelectDialogResponse response)
    {
        if (response is { IsGotoShop: true, IsCrystal: true })
            TransitionCrystalShop();
        else if (response.IsGotoShop)
            TransitionShop(response.ItemType);
    }

    public void TransitionShop(Parameter.ItemType itemType) => Ask(Goods(), goods =>
    {
        var wanted = itemType switch
        {
            Parameter.ItemType.RecoverDungeonChallenge => MasterData.SHOP_ID_DUNGEON_TICKET,
            Parameter.ItemType.BattleSkipTicketNormal => MasterData.SHOP_ID_SKIP_TICKET,
            _ => AnyGoods
        };
        if (ShopCommon.IsLackPurchaseID(goods, wanted))
        {
            TurnBack(failed);
            ShopListView.LackDialog().Subscribe();
            return;
        }
        var shop = new ShopData(goods, ShopCategoryType.NormalCrystal, QuestUtility.Match);
        WithMusic(Visit(Section.Shop, () => MainCanvas.AddShopView(new(shop, wanted, shopEntry))));
    });

    public void TransitionCrystalShop() => Ask(PurchasePresenter.APIProductGet(), products =>
        Visit(Section.Shop, () => MainCanvas.AddPurchaseView(products)));

    public void TransitionLimitedShop() => Ask(Goods(), goods =>
        WithMusic(Visit(Section.Quest, () => LimitedTimeShopView.Open(goods, TransitionType.BackButtonOnly))));

    public void TransitionFormation(int eventId)
    {
        Cover(true);
        Visit(Section.Formation, () => MainCanvas.AddFormationTopView(new(eventId, HeaderMode.UI, IsChangeBGM: false)
        {
            BackButtonAction = static () => MainCanvas.Instance.CloseView(CanvasLayer.Content)
        }));
    }

    static Observable<RepeatedField<Goods>> Goods() => API.ShopGet(eventId: 0).Select(static call => call.Response.GoodsList);

    /// <summary>The shop plays its own, and the quest's comes back after it.</summary>
    static void WithMusic(UIView? shop) =>
        shop?.AddCloseBeforCallback = static () => QuestUtility.PlayBGM(ResumeSettings.Instance.questType.Value);

    static void Cover(bool isCovered)
    {
        Header.Instance.SetActiveTouchGuard(isCovered);
        if (isCovered)
            Loading.Instance.Show(LoadingType.Tips);
        else
            Loading.Instance.Hide(LoadingType.Tips);
    }

    static void TurnBack(Action back)
    {
        Cover(false);
        back();
    }

    void Ask<T>(Observable<T> request, Action<T> go)
    {
        var isAnswered = false;
        Cover(true);
        request.Subscribe(answer =>
        {
            isAnswered = true;
            go(answer);
        }, _ =>
        {
            if (!isAnswered && Header.IsInstance)
                TurnBack(failed);
        });
    }

    UIView? Visit(Section section, Func<UIView?> open)
    {
        MainCanvas.Instance.DeleteAllOverlayView();
        Header.Instance.SetSection(section, isCallOnValueChanged: false);
        if (open() is not { } screen)
        {
            TurnBack(restoreView);
            return null;
        }
        screen.AddOpenComplateCallback = static () => Cover(false);
        // A change of section removes the screen by force; only one that closes by itself leads back here.
        screen.AddCloseStartCallback = () =>
        {
            if (!screen.IsAnimation)
                return;
            Cover(true);
            Header.Instance.SetSection(Section.Quest, isCallOnValueChanged: false);
        };
        screen.AddCloseComplateCallback = () => Routine.Start(Return());
        return screen;
    }

    /// <summary>The screen below is still coming back when the one above has closed.</summary>
    IEnumerator<Wait> Return()
    {
        yield return Wait.Frame;
        Header.Instance.SetActiveTouchGuard(false);
        restoreView();
    }
}

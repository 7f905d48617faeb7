using Google.Protobuf.Collections;
using Nerith.Api.Shop;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI.SHOP;

namespace Nerith.UI;

/// <summary>
/// Leads from the screens before a battle to a shop or the formation, and back. Those are content screens, so all overlays are
/// closed and later rebuilt. They close only after the server has answered, so a failed request leaves them as they are.
/// </summary>
/// <param name="restoreView">Opens the closed screens anew. The last of them hides the loading screen.</param>
/// <param name="failed">Called if the trip has not begun; the screens are still open.</param>
/// <param name="shopEntry">Decides which buttons to leave by the shop's header has.</param>
sealed class SideTrip(Action restoreView, Action failed, TransitionType shopEntry)
{
    const int AnyGoods = -1;

    /// <summary>Goes to the shop that the player has chosen in a recovery dialog, if any.</summary>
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

    /// <summary>Plays the music of the quests again when the shop closes.</summary>
    static void WithMusic(UIView? shop) =>
        shop?.BeforeClose += static () => QuestUtility.PlayBGM(QuestKind.Current.Type);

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
        screen.AfterOpen += static () => Cover(false);
        // A change of section removes the screen by force; only one that closes by itself leads back here.
        screen.CloseStarted += () =>
        {
            if (!screen.IsAnimation)
                return;
            Cover(true);
            Header.Instance.SetSection(Section.Quest, isCallOnValueChanged: false);
        };
        screen.AfterClose += () => Routine.Start(Return());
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

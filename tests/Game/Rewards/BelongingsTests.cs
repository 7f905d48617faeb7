using Nerith.Game.Tests.Quests;
using Nerith.Networking;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests.Rewards;

public sealed class BelongingsTests
{
    const int Tea = 1, Bronze = 500, Silver = 501;

    static LocalUser User => LocalUser.Instance;

    [Fact]
    public async Task Presents_are_taken_one_by_one_or_together_and_what_does_not_fit_stays()
    {
        await using var player = await Session.AtHome();
        await player.Tap("presentButton");
        await player.Read("受け取れるプレゼントはありません");
        await player.Screenshot("social/presents-empty");
        Assert.False(player.CanTap("allButton"));
        await player.Tap("btnClose");
        await player.WaitUntilGone("allButton");

        var weaponId = MasterData.GetMWeaponAll()[0].Id;
        await player.Become(account =>
        {
            account.Give(eRewardTypes.Item, Tea, GameDefine.ITEM_LIMIT_CAPACITY + 5);
            foreach (var item in MasterData.GetMItemAll().Skip(1).Take(18))
                account.SendPresent(eRewardTypes.Item, item.Id, 3, ePresentReasonType.TierUp);
            account.SendPresent(eRewardTypes.Money, 0, 5000, ePresentReasonType.LoginBonus);
            account.SendPresent(eRewardTypes.Weeapon, weaponId, 1, ePresentReasonType.RankUp);
        });
        var (gold, weapons) = (User.Gold.CurrentValue, User.GetTUserWeaponInventoryAll().Count);
        await player.Tap("presentButton");
        await player.Read("ログインボーナスで獲得");
        await player.Screenshot("social/presents");
        Assert.Equal(21, User.ReceivePresentCount.CurrentValue);
        await player.Tap("nextNumButton");
        await player.Read("所持数上限を超えたため");
        await player.TapRow(0, "button");
        await player.Confirm("プレゼントが受け取れませんでした");
        await player.Tap("prevNumButton");
        await player.Read("ログインボーナスで獲得");

        await player.TapRow(0, "button");
        await player.Celebrate("プレゼントを受け取りました", "present-received");
        Assert.Equal((weapons + 1, 20), (User.GetTUserWeaponInventoryAll().Count, User.ReceivePresentCount.CurrentValue));
        await player.Tap("allButton");
        await player.Celebrate("まとめて受け取りました", "presents-received");
        await player.Confirm("一部のプレゼントが受け取れませんでした");
        await player.Read("所持数上限を超えたため");
        Assert.Equal((gold + 5000, 1), (User.Gold.CurrentValue, User.ReceivePresentCount.CurrentValue));

        await player.Tap("historyTab");
        await player.Read("受取日時");
        await player.Screenshot("social/presents-history");
        Assert.False(player.CanTap("allButton"));
    }

    [Fact]
    public async Task Items_are_listed_by_kind_and_traded_as_far_as_they_reach()
    {
        await using var player = await Session.AtHome(static account =>
        {
            Travel.Before(301)(account);
            foreach (var item in account.Items)
                item.Quantity = 0;
            foreach (var ticket in account.All<Api.DataUserInventory.TUserGachaTicketInventory>())
                ticket.Quantity = 0;
        });
        await player.OpenFromMenu("itemButton");
        await player.Read("アイテムを所持していません");
        await player.Screenshot("social/items-empty");
        await player.Back();
        await player.WaitUntilGone("possessionNum");

        await player.Become(static account =>
        {
            foreach (var item in MasterData.GetMItemAll())
                account.Give(eRewardTypes.Item, item.Id, item.Id == Bronze ? 17 : item.Id % 60 + 1);
            account.Give(eRewardTypes.GachaTicket, 1, 2);
        });
        int[] oneOfEachKind = [1102, 150, 320, 400];
        Assert.Equal(oneOfEachKind,
            new ItemListModel().ListInventoryData.Select(static entry => entry.itemId).Where(oneOfEachKind.Contains));
        await player.Tap("itemButton");
        await player.Screenshot("social/items");
        Scenes.FindFirst<ItemListView>()!.Node.AllBelow<ItemIcon>().First(static icon => icon.ItemID == Tea)
            .Node.Name = "tea";
        await player.Hold("tea", seconds: 1);
        await player.Confirm(MasterData.GetMItem(Tea)!.Name);
        await player.Tap("nextNumButton");
        await player.Screenshot("social/items-second");
        await player.Back();
        await player.WaitUntilGone("possessionNum");
        await player.Back();

        await player.Tap("growupToggle");
        await player.WaitForFront<StrengthenPortalView>();
        await player.Tap("weaponCreateButton");
        await player.WaitForFront<WeaponCreateViewNew>();
        await player.Tap("tabNone");
        await player.Read("所持 17");
        // The world has no offers that end soon.
        var offers = (await player.WaitFor(API.ExchangeGet())).Response.ExchangeList;
        offers[1].LimitAt = "2026-06-12 18:00:00";
        offers[3].LimitAt = "2026-06-01 00:00:00";
        Scenes.FindFirst<ExchangeListView>()!.UpdateElements(offers);
        await player.Read("あと 2日と05:5");
        await player.Screenshot("social/exchanges");
        Assert.DoesNotContain(offers[3].Name, player.Texts());
        var silver = User.GetTUserItemMaterialQuantity(Silver);
        await player.TapRow(0, "selfButton");
        await player.Tap("btnPluses");
        await player.Tap("btnOk");
        await player.Celebrate("を入手しました！", "exchanged");
        Assert.Equal((2, silver + 3),
            (User.GetTUserItemMaterialQuantity(Bronze), User.GetTUserItemMaterialQuantity(Silver)));
        await player.WaitFor(() => player.Texts().Contains("所持 2"), "what is left");
        await player.Screenshot("social/exchanges-lacking");

        Session.Clock.Advance(TimeSpan.FromDays(3));
        await player.Read("あと 0日と00:00:00");
        await player.TapRow(1, "selfButton");
        await player.Confirm("購入可能期限を過ぎています。");
        MainCanvas.AddExchangeView([]);
        await player.Screenshot("social/exchanges-empty");
    }
}

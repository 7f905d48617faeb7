using Nerith.Game.Tests.Gacha;
using Nerith.Server;
using Nerith.UI;
using Nerith.UI.SHOP;
using static Nerith.Game.Tests.Quests.Outset;
using static Nerith.General.ResumeSettings;

namespace Nerith.Game.Tests.Quests;

/// <summary>From the quests to shops, missions and the gacha, and back to the screens that were open.</summary>
public sealed class SideTripTests
{
    const int Stars = 2, Lantern = 1102;

    [Fact]
    public async Task Tickets_from_the_shop_open_the_skip_once()
    {
        await using var player = await InChapter(2, static account =>
        {
            account.MakeSkippable(BattleCategory.MainQuest, 202);
            account.Take(eRewardTypes.Item, GameDefine.SKIP_TICKET_ITEM_ID, 10);
        });
        await player.OpenParty(202);

        await player.Tap("skipButton");
        await player.Confirm("スキップチケットを所持していません");
        await player.Confirm("個数選択");
        await player.Read("しました！");
        await player.WaitForFront<ShopListView>();
        await player.Screenshot("quests/trip-shop");
        await player.Back();
        await player.Confirm("回スキップしますか", "btnCancel");

        await player.Tap("member[0]");
        await player.WaitForFront<FormationTopView>();
        await player.BackTo<QuestEnemyView>();
        await player.Wait(0.5);
        Assert.Equal(0, Dialog.Instance.DialogCount);
    }

    [Fact]
    public async Task A_lantern_bought_in_the_shop_is_offered_after_the_return()
    {
        await using var player = await InDungeon(DungeonType.Heart,
            static account => account.DungeonToday((int)DungeonType.Heart).Challenges = 3);
        await player.OpenInfo(401);

        await player.Tap("battleButton");
        await player.Tap($"item-{Lantern}/use");
        await player.Confirm("ショップ");
        await player.Confirm("個数選択");
        await player.Read("しました！");
        await player.WaitForFront<ShopListView>();
        await player.Back();

        await player.Tap($"item-{Lantern}/use");
        await player.Confirm("アイテム選択");
        await player.WaitForFront<AddChallengeAnimView>();
        await player.WaitForFront<QuestInfoView>();
        await player.BackTo<DungeonQuestSelectView>();
        Assert.Equal("1", Says("remainChallengeNumText"));
    }

    [Fact]
    public async Task Tickets_that_are_sold_out_leave_the_windows_as_they_were()
    {
        await using var player = await InChapter(2, static account =>
        {
            account.MakeSkippable(BattleCategory.MainQuest, 202);
            account.Take(eRewardTypes.Item, GameDefine.SKIP_TICKET_ITEM_ID, 10);
        });
        await player.OpenParty(202);
        new Wiretap(player).Answer("api/shop/get", static () => new Api.Shop.ResponseGet());

        await player.Tap("skipButton");
        await player.Confirm("スキップチケットを所持していません");
        await player.Confirm("品切れ");
        await player.WaitForFront<QuestEnemyView>();
        await player.BackTo<QuestInfoView>();
    }

    [Fact]
    public async Task The_recovery_dialog_opens_again_after_the_visit_to_the_store()
    {
        await using var player = await InChapter(2,
            static account => (account.User.Stamina.Stamina_, account.User.FreeCrystal) = (0, 0));
        await player.OpenParty(202);

        await player.Tap("battleButton");
        await player.Tap("crystal/use");
        await player.Tap("btnOk");
        await player.WaitFor("product4");
        await player.Screenshot("quests/trip-store");
        await player.Back();

        await player.WaitFor("crystal/use");
        await player.Back();
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the list to close");
        await player.BackTo<QuestInfoView>();
    }

    [Fact]
    public async Task The_pedlar_is_visited_after_a_skip_and_after_a_battle()
    {
        await using var player = await InChapter(2, static account =>
        {
            account.MakeSkippable(BattleCategory.MainQuest, 202);
            account.CountForPedlar(LimitedShop.StaminaPerVisit - 1);
        });
        await player.OpenParty(202);

        await player.Tap("skipButton");
        await player.Tap("btnPlus");
        await player.Confirm("1回スキップ");
        await player.TapUntil(static () => Dialog.Instance.DialogCount > 0);
        await player.Confirm("本日の開催回数");
        await player.WaitForFront<LimitedTimeShopView>();
        await player.Tap("immediateEndLimitedShopButton");
        await player.Confirm("あと2回");
        await player.WaitForFront<QuestEnemyView>();

        Backstage.Change(Backstage.OwnCode, static account => account.CountForPedlar(LimitedShop.StaminaPerVisit - 1));
        await player.Win();
        await player.TapUntil(static () => Dialog.Instance.DialogCount > 0);
        await player.Confirm(Instance.FriendAssist.Value.Name, "btnCancel");
        await player.Confirm("本日の開催回数");
        await player.WaitForFront<LimitedTimeShopView>();
        await player.Screenshot("quests/trip-pedlar");
        Assert.IsType<LimitedTimeShopView>(MainCanvas.Instance.CurrentView);
        await player.BackTo<QuestSelectView>();
    }

    [Fact]
    public async Task An_events_map_leads_to_its_missions_its_shop_and_the_gacha_of_its_bonus()
    {
        await using var player = await InEvent(Stars, Travel.Before(203, BattleCategory.EventQuest)
            + (static account => account.Give(eRewardTypes.EventPoint, Stars, 1000)));

        await player.Tap("eventMissionButton");
        await player.WaitForFront<LimitedMissionView>();
        await player.Screenshot("quests/trip-missions");
        await player.BackTo<LimitedQuestSelectView>();

        await player.Tap("eventShopButton");
        await player.Buy<EventPointShopView>("goods2201");
        await player.BackTo<LimitedQuestSelectView>();
        Assert.Equal("700", Says("eventMedalNumText"));

        var best = BonusCardPresenter.CreateBonusList(new(Stars, IsShowFormed: false)).First().First();
        await player.Tap("bonusCardButton");
        await player.WaitForFront<BonusCardView>();
        await player.Tap("defaultBonusListObject[0]/template");
        await player.Confirm("ガチャに移動しますか");
        await player.WaitForFront<Nerith.Gacha.TopView>();
        Assert.Equal(best.GachaId, Gambler.Shown);
    }
}

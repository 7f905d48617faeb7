using Nerith.Api.DataDungeon;
using Nerith.General;
using Nerith.Networking;
using Nerith.UI;
using Nerith.Server;
using R3;

namespace Nerith.Game.Tests.Quests;

public sealed class RecoveryTests
{
    const int Tea = 1, Lantern = 1102, Mine = (int)ResumeSettings.DungeonType.Weapon;

    StaminaItemSelectDialogResponse? answer;

    static (int Stamina, int Tea, int Crystals) OnServer =>
        Backstage.Own(static own => (own.User.Stamina.Stamina_, own.Quantity(Tea), own.User.FreeCrystal + own.User.PaidCrystal));

    static (int Stamina, int Tea, int Crystals) InGame => (LocalUser.Instance.Stamina.CurrentValue,
        LocalUser.Instance.GetTUserItemInventoryFromItemID(Tea)!.Quantity, LocalUser.Instance.TotalCrystal);

    [Theory]
    [InlineData(100, 0, 30, 5, 1, 5)]
    [InlineData(100, 45, 30, 5, 2, 5)]
    [InlineData(900, 0, 30, 5, 1, 4)]     // the last one spills over
    [InlineData(900, 0, 150, 10, 1, 1)]
    [InlineData(1200, 0, 30, 5, 1, 0)]
    [InlineData(100, 45, 0, 5, 1, 0)]     // an item without effect
    public void The_amount_is_limited_to_what_is_useful(int stamina, int missing, int effect, int uses, int start, int limit) =>
        Assert.Equal((start, limit), StaminaItemSelectDialogPresenter.Offer(stamina, missing, effect, uses));

    [Theory]
    [InlineData("item-1", 140, 3, 3000)]
    [InlineData("crystal", 400, 5, 2800)]
    public async Task A_recovery_pressed_twice_is_paid_once(string row, int stamina, int tea, int crystals)
    {
        await using var player = await Session.LoggedIn();
        await Open(player);
        await player.Tap($"{row}/use");
        await player.Tap("btnPlus");
        var ok = Dialog.Instance.AddDialogPresenter!.Node.Get<AmountDialogView>()!.BtnOk;
        await player.Tap("btnOk");
        ok.Click();
        await player.Read($"スタミナを{stamina - 100}回復しました");
        await player.Tap("btnClose");
        await player.WaitFor(() => answer is not null, "the answer");

        Assert.Equal((stamina, tea, crystals), OnServer);
        Assert.Equal(OnServer, InGame);
        Assert.Equal((DialogResponse.No, true, false), (answer!.DialogResponse, answer.IsRecovered, answer.IsGotoShop));
    }

    [Theory]
    [InlineData("item-1", 999)]
    [InlineData("crystal", 1040)]
    public async Task Full_stamina_is_refused_by_the_dialog_and_by_the_server(string row, int stamina)
    {
        await using var player = await Session.LoggedIn();
        await player.Become(own => own.User.Stamina.Stamina_ = stamina);
        await Open(player);
        await player.Tap($"{row}/use");
        await player.Tap("btnOk");
        await player.Read("これ以上スタミナを回復できません");

        Assert.Equal(ErrorCode.InvalidInventoryOperation, await player.RefusalOf(API.RecoverStamina(1)));
        Assert.Equal(ErrorCode.InvalidInventoryOperation, await player.RefusalOf(API.UseItem([(KeyOf(Tea), 1)])));
        Assert.Equal((stamina, 5, 3000), OnServer);
    }

    [Fact]
    public async Task The_server_takes_nothing_for_a_recovery_that_cannot_be()
    {
        await using var player = await Session.LoggedIn();
        (int, int)[][] uses =
            [[], [(KeyOf(Tea), 6)], [(KeyOf(Tea), -1)], [(KeyOf(Tea), 3), (KeyOf(Tea), 3)], [(KeyOf(700), 1)], [(99999, 1)]];
        foreach (var use in uses)
            await player.RefusalOf(API.UseItem(use));
        foreach (var count in (int[])[0, -1, 31, int.MaxValue])
            await player.RefusalOf(API.RecoverStamina(count));
        Assert.Equal((100, 5, 3000), OnServer);
    }

    [Fact]
    public async Task Too_few_crystals_lead_to_their_store()
    {
        await using var player = await Session.LoggedIn();
        await player.Become(static own => own.User.FreeCrystal = 99);
        await Open(player);
        await player.Tap("crystal/use");
        await player.Read("-1");
        await player.Tap("btnOk");
        await player.WaitFor(() => answer is not null, "the answer");
        Assert.True(answer is { DialogResponse: DialogResponse.Yes, IsGotoShop: true, IsCrystal: true, IsRecovered: false });
        Assert.True(answer.Argument.StaminaContext!.IsOpenShopView && Loading.IsShown);
    }

    [Fact]
    public async Task A_lantern_brings_back_one_try_five_times_a_day()
    {
        await using var player = await Session.LoggedIn();
        await player.Become(static own =>
        {
            own.Give(eRewardTypes.Item, Lantern, 3);
            (own.DungeonToday(Mine).Challenges, own.DungeonToday(Mine).Recoveries) = (3, 4);
        });
        ResumeSettings.Instance.dungeonType.Value = ResumeSettings.DungeonType.Weapon;
        List<Dungeon> dungeons = [];
        await Open(player, Parameter.ItemType.RecoverDungeonChallenge, 1, dungeons.AddRange);
        await player.Tap("use");
        await player.Tap("btnOk");
        await player.WaitFor(() => answer is not null, "the answer");

        Assert.True(answer is { DialogResponse: DialogResponse.Yes, IsRecovered: true });
        Assert.True(dungeons.Single(static dungeon => dungeon.Type == Mine) is { ChallengeCount: 2, RemainRecoveryTimes: 0 });
        Assert.Equal(2, LocalUser.Instance.GetTUserItemInventoryFromItemID(Lantern)!.Quantity);
        Assert.Equal(ErrorCode.ImpossibleDungeonQuest, await player.RefusalOf(API.DungeonRecovery(Mine)));
        Assert.Equal(ErrorCode.ImpossibleDungeonQuest, await player.RefusalOf(API.DungeonRecovery(Mine + 1)));

        await Open(player, Parameter.ItemType.RecoverDungeonChallenge, 0);
        await player.Tap("use");
        await player.Read("本日は再挑戦回数上限のため");
    }

    [Fact]
    public async Task Without_a_lantern_the_shop_is_offered()
    {
        await using var player = await Session.LoggedIn();
        ResumeSettings.Instance.dungeonType.Value = ResumeSettings.DungeonType.Weapon;
        await Open(player, Parameter.ItemType.RecoverDungeonChallenge, 1);
        await player.Tap("use");
        await player.Confirm(Word.TRANSITION_FORM_ITEM_SELECT.Split('\n')[0]);
        await player.WaitFor(() => answer is not null, "the answer");
        Assert.True(answer is { IsGotoShop: true, IsCrystal: false, IsRecovered: false });
    }

    static int KeyOf(int item) => LocalUser.Instance.GetTUserItemInventoryFromItemID(item)!.Id;

    Task Open(Robot.TestPlayer player, Parameter.ItemType type = Parameter.ItemType.RecoverStamina, int param = 0,
        Action<List<Dungeon>>? onUsed = null)
    {
        Loading.Instance.Hide();
        Dialog.Instance.AddRecoverStaminaDialog(type, param, onUsed, new() { AddCrystal = true }).Subscribe(given => answer = given);
        return player.Wait(Dialog.DIALOG_ANIMATION_TIME);
    }
}

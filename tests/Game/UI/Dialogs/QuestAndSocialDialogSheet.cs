using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserFriend;
using Nerith.Battle;
using Nerith.Gacha;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests.Dialogs;

public sealed class QuestAndSocialDialogSheet() : DialogSheet("quests-friends-gacha")
{
    protected override IEnumerable<Row> Table =>
    [
        Show("auto", dialog => dialog.AddQuestAutoDialog(Quest, null), player => player.Tap("btnPlus")),
        Show("skip", dialog => dialog.AddQuestSkipDialog(Quest, null), player => player.Tap("btnPluses")),
        Show("skip-without-assist", dialog => dialog.AddQuestSkipDialog(Quest with { BonusWithoutAssist = 50 }, null)),
        Show("retire", dialog => dialog.AddRetireYesNoDialog([4, 2, 1], BattleType.Normal)),
        Show("retire-match", dialog => dialog.AddRetireYesNoDialog([], BattleType.PvP)),
        Show("raid-player", dialog => dialog.AddTarskFriendDialog("コハク", "123456789", isFollowing: false, isFollower: true)),
        Show("raid-help", dialog => dialog.AddTarskHelpDialog(1, eRaidState.NotHelpRequest), player => player.Tap("allUserToggle")),
        Show("follow", dialog => dialog.AddFriendApply(Veteran())),
        Show("assist", dialog => dialog.AddFriendAssist(new(Veteran(), IsShowRemoveButton: true))),
        Show("photograph", static dialog => dialog.AddPhotographDialog(Assets.Load<Texture>("Pictures/Heroines/1_Scene")!, "/home/photograph.png")),
        Show("heroines", dialog => dialog.AddHeroineSelectDialog("撮影するヒロインを選んでください。",
            static row => row.Rare == 1, static row => row.HeroineId <= 6, null)),
        Show("gacha-exchange", dialog => dialog.AddGachaExchangeDialog(new(new(0, ItemIconType.Card, 169, "", "", 200, 1, 1), 350,
            $"{MasterData.GetMCard(169)!.Name} {MasterData.GetMHeroine(1)!.Name}\nと交換しますか？"))),
        Show("new-character", dialog => dialog.AddNewCharacterDialog("新しい仲間",
            $"{MasterData.GetMCharacter(52)!.Name} {MasterData.GetMHeroine(4)!.Name}が\n仲間になりました。", 52, skipText: Word.SKIP_NEW_CHARACTERS)),
        Show("release", dialog => dialog.AddDialogContentRelease("コンテンツ解放", "ダンジョン",
            "ダンジョンに挑戦できるようになりました。\n育成に役立つ素材を集めましょう。", "OK")),
        Show("tiers", dialog => dialog.AddTierRewardDialog([.. Enumerable.Range(3, 4).Select(static tier => Tier(tier))]),
            player => player.Tap("leftButton")),
        Show("tiers-without-pass", dialog => dialog.AddTierRewardDialog([Tier(3, isReceived: false)])),
        Show("character", dialog => dialog.AddGachaCardDetailView(new(GachaItemType.Character, 50, true, true)),
            player => player.Tap("changeLvButton")),
        Show("card", dialog => dialog.AddGachaCardDetailView(new(GachaItemType.Card, 171, true, true)),
            player => player.Tap("changeLvButton")),
    ];

    static QuestCountContext Quest => new(MasterData.GetMDungeonQuest(102)!.Name, MasterData.GetMDungeonQuest(102)!.NeedStamina);

    [Fact]
    public async Task The_last_day_of_a_login_bonus_shows_its_first_reward()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var rewards = new GeneralViewRewards.AwakeData();
        rewards.Add(eRewardTypes.GachaTicket, 3, 1);
        rewards.Add(eRewardTypes.Money, 1, 500);
        MainCanvas.AddGetLoginBonusAllCompleteView(rewards);
        await player.Read("★3確定チケット");
        await player.WaitFor(static () => !Engine.PendingWork.Any, "the icon");
        await player.Wait(1.2);
        await player.Picture("dialogs/login-bonus-complete");
    }

    static Friend Veteran() => Backstage.Stranger("コハク", static account =>
    {
        account.Give(eRewardTypes.Character, 53, 1);
        (account.User.Level, account.User.FriendCharacterId, account.Character(53)!.Level) = (42, 53, 86);
        account.State<Friends.Presence>().DeckScore = 48_250;
    });

    static TierReward Tier(int tier, bool isReceived = true) => new()
    {
        Tier = tier,
        RewardList =
        {
            MasterData.GetMItemAll().Skip(tier).Take(5)
                .Select(item => new Reward { RewardType = (int)eRewardTypes.Item, RewardId = item.Id, IsReceived = isReceived })
        }
    };
}

using Nerith.Api.DataUserBattle;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>Game and server agree on what both work out by themselves.</summary>
public sealed class BattleCallTests
{
    const int FirstBattle = 102, Win = (int)BattleEndType.Win;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task The_server_accepts_the_games_signature_and_no_other(bool hasHelper)
    {
        await using var player = await Session.As(static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, FirstBattle);
            account.Decks[1, 0].MainUserWeaponInventoryId = account.Weapons.First().Id;
        });
        var helper = hasHelper ? Backstage.Stranger("コハク").FollowCode : "0";
        if (hasHelper)
            ResumeSettings.Instance.FriendAssist.Value = new() { FollowCode = helper };
        var start = (await player.WaitFor(API.MainQuestBattleStart(FirstBattle, FirstBattle, 1, helper, 0, eQuestType.MainQuest))).Response;
        Assert.Equal(CharaMenuUtility.DeckPower(1), Backstage.Own(static account => account.OpenBattle!.DeckPower));

        var met = new MissionResult { IsMissionClearList = { 1, -1, 1 } };
        Assert.Equal(ErrorCode.InvalidBattleEnd,
            await player.RefusalOf(API.MainQuestBattleEnd(Win, 1, start.BattleSeed + 1, eQuestType.MainQuest, met)));
        var end = (await player.WaitFor(API.MainQuestBattleEnd(Win, 1, start.BattleSeed, eQuestType.MainQuest, met))).Response;
        Assert.Equal((4, hasHelper), (end.TUserCharacterInventory.Count, end.FriendReward is not null));
    }
}

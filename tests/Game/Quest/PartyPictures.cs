using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Quests.Outset;
using static Nerith.Game.Tests.Quests.Travel;
using static Nerith.General.ResumeSettings;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests.Quests;

/// <summary>They are in build/pictures/quests.</summary>
public sealed class PartyPictures
{
    [Fact]
    public async Task The_windows_of_a_story_quest_and_the_chapters()
    {
        await using var player = await InChapter(2, before: 212, seed: static account =>
        {
            var residents = account.Realm.ResidentsNear(12);
            account.State<Friends.Ties>().Follows.AddRange(residents[..2]);
            account.State<Friends.Ties>().Followers.AddRange(residents[1..3]);
        });
        await player.OpenInfo(211);
        await player.Screenshot("quests/info");
        await Visit(player.Tap("firstTimeClearBonusIcon"), "first-reward");
        await Visit(player.Tap("missionRewardIcon"), "mission-reward");
        await player.OpenParty();
        await player.Screenshot("quests/party");
        await Visit(player.Tap("friendCharacterIcon"), "assist-list");
        await Visit(player.Hold("friendCharacterIcon"), "assist-detail");
        await player.Back();
        await player.WaitForFront<QuestInfoView>();
        await player.Back();
        await player.WaitForFront<QuestSelectView>();
        await player.OpenInfo(214);
        await player.Screenshot("quests/info-locked");
        await player.Back();
        await player.Tap("caseSelectButton");
        await player.Screenshot("quests/cases");

        async Task Visit(Task opening, string picture)
        {
            await opening;
            await player.Screenshot($"quests/{picture}");
            await player.Back();
            await player.Wait(0.4);
        }
    }

    [Fact]
    public async Task The_party_and_the_bonuses_of_an_event()
    {
        await using var player = await InEvent(2, static account =>
        {
            Travel.Before(204, BattleCategory.EventQuest)(account);
            var bonus = account.Realm.Master.Rows<MCharacter>().First(static row => row.SpecialEventId == 2);
            account.Give(eRewardTypes.Character, bonus.Id, 1);
            account.Decks[1, 1].CharacterId = bonus.Id;
            account.Decks[1, 3].CharacterId = 0;
            account.User.Stamina.Stamina_ = 2;
        });
        await player.OpenParty(202);
        Instance.FriendAssist.Value = new();
        await player.Tap("rightArrowButton");
        await player.Tap("leftArrowButton");
        await player.Screenshot("quests/party-event");
        await player.Tap("bonusButton");
        await player.Screenshot("quests/bonus-cards");
        Assert.Contains("編成中", player.Texts());
        Assert.Contains("未所持", player.Texts());
    }

    [Fact]
    public async Task The_dungeons()
    {
        await using var player = await InDungeon(DungeonType.Portal, static account =>
        {
            Travel.Before(204, BattleCategory.Dungeon)(account);
            account.DungeonToday(2).Challenges = 1;
            account.Give(eRewardTypes.SubScription, 0, 3);
        });
        await player.Screenshot("quests/dungeon-portal");
        await player.Tap("weapon");
        await player.Screenshot("quests/dungeon-quests");
        await player.OpenParty(203);
        await player.Screenshot("quests/party-dungeon");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(19)]
    [InlineData(End)]
    public async Task The_tower(int floor)
    {
        await using var player = await In(SendParameter.AddTowerQuest, Before(floor, BattleCategory.Tower));
        await player.Screenshot($"quests/tower-{floor}");
    }
}

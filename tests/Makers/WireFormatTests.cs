using Google.Protobuf;
using Nerith.Api.DataHomeMember;
using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserCharacter;

namespace Nerith.Makers.Tests;

/// <summary>Requests have the exact bytes that every server and client of this game agrees on.</summary>
public class WireFormatTests
{
    const string MinusOne = "FF FF FF FF FF FF FF FF FF 01";

    public static TheoryData<string, IMessage> Requests => new()
    {
        { "10 01 20 65 28 01 38 01", new Api.Story.RequestStart { DeckNo = 1, QuestId = 101, DeckScore = 1, QuestType = 1 } },
        { $"08 01 12 0E 0A 0C 01 {MinusOne} 01 18 02",
            new Api.Story.RequestEnd { EndType = 1, MissionResult = Missions(1, -1, 1), QuestType = 2 } },
        { "08 89 27 10 01 20 65 28 84 07 32 01 30",
            new Api.Dungeon.RequestStart { BattleId = 5001, DeckNo = 1, DungeonQuestId = 101, DeckScore = 900, FollowCode = "0" } },
        { "08 02 10 0F 18 01 28 84 07", new Api.Tower.RequestStart { TowerId = 2, Hierarchy = 15, DeckNo = 1, DeckScore = 900 } },
        { "08 03 10 01 28 E0 5D 32 01 30",
            new Api.Raid.RequestEncounter { Difficulty = 3, DeckNo = 1, DeckScore = 12000, FollowCode = "0" } },
        { "08 05 12 01 02", new Api.Soul.RequestTrade { GachaId = 5, TargetNo = { 2 } } },
        { "08 05 10 03", new Api.Exchange.RequestChange { ExchangeId = 5, ChangeCount = 3 } },
        { $"0A 0B 07 {MinusOne}", new Api.Training.RequestSetMember { CharacterIdList = { 7, -1 } } },
        { $"0A 04 0B 0C 0D 0E 12 28 {MinusOne} {MinusOne} {MinusOne} {MinusOne}",
            new Api.Myhome.RequestSetMember { CharacterIdList = { 11, 12, 13, 14 }, CardIdList = { -1, -1, -1, -1 } } },
        { "08 01 12 01 05 1A 01 02 20 64",
            new Api.Card.RequestGrow { BaseId = 1, UserItemInventoryIdList = { 5 }, ItemQuantityList = { 2 }, Money = 100 } },
        { "08 01 10 AC 02 1A 02 05 07 22 02 02 01",
            new Api.Character.RequestGrow { CharacterId = 1, Money = 300, ItemIdList = { 5, 7 }, ItemQuantityList = { 2, 1 } } },
        { "08 0C 12 02 05 07 1A 02 02 01 20 AC 02",
            new Api.Weapon.RequestGrow { UserWeaponInventoryId = 12, ItemIdList = { 5, 7 }, ItemQuantityList = { 2, 1 }, Money = 300 } },
        { "08 03 12 01 65 1A 01 02", new Api.Dating.RequestEnd { DatingId = 3, ItemIdList = { 101 }, ItemQuantityList = { 2 } } },
        { "08 02 10 01 18 01 20 64", new Api.Ranking.RequestGet { RankingType = 2, HeroineId = 1, Top = 1, Bottom = 100 } },
        { "08 01 12 02 AC 02", new Api.Presentbox.RequestReceive { Page = 1, IdList = { 300 } } },
        { "0A 03 61 62 63", new Api.Friend.RequestFollow { FollowCode = "abc" } },
        // Records whose numbers leave gaps.
        { "C0 01 07", new CharacterGainParam { RegistAttributeWind = 7 } },
        { "28 65 30 66 38 67 40 68", new HomeMember { CharacterId1 = 101, CharacterId2 = 102, CharacterId3 = 103, CharacterId4 = 104 } },
    };

    [Theory, MemberData(nameof(Requests))]
    public void Messages_have_the_agreed_bytes(string bytes, IMessage message)
    {
        Assert.Equal(bytes, BitConverter.ToString(message.ToByteArray()).Replace('-', ' '));
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(message.ToByteArray()));
    }

    static MissionResult Missions(params int[] met) => new() { IsMissionClearList = { met } };
}

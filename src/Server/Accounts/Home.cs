using Nerith.Api.DataHomeMember;
using Nerith.Api.Myhome;

namespace Nerith.Server;

/// <summary>A player has come home. Every feature that has news writes them into the answer.</summary>
public sealed record CameHome(ResponseGet Answer) : Announcement;

/// <summary>Who stands in a player's home and which cards it shows, slot by slot; 0 is an empty slot.</summary>
[State("home")]
sealed class HomeLayout
{
    /// <summary>The ids of the characters in their slots. Empty until the player has chosen.</summary>
    public List<int> Characters { get; set; } = [];

    public List<int> Cards { get; set; } = [];
}

/// <summary>What a player is told when coming home, and who stands there.</summary>
static class Home
{
    const int Slots = GameDefine.HOME_MEMBER_FRAME;

    [Operation("api/myhome/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        player.User.MyhomeLoginAt = player.Realm.Now;
        var news = new ResponseGet { EventList = { player.OpenEvents }, HomeMember = MembersOf(player) };
        player.LeaveEndedRaid();
        if (player.OpenBattle is { IsCasual: false } battle)
            OfferAgain(news, battle, player.Realm.Master);
        player.Raise(new CameHome(news));
        news.ReceivePresentCount = player.State<PresentBox>().Waiting.Count;
        // What listeners have given the player is in the lists of changed records.
        var answer = player.Answer<ResponseGet>();
        answer.MergeFrom(news);
        return answer;
    }

    /// <summary>Every slot for a character must be filled; those for cards may stay empty.</summary>
    [Operation("api/myhome/set_member")]
    static ResponseSetMember SetMember(Player player, RequestSetMember request)
    {
        var characters = request.CharacterIdList.ToList();
        var cards = request.CardIdList.Where(static id => id > 0).ToList();
        if (characters.Count != Slots || request.CardIdList.Count != Slots || characters.Exists(static id => id < 1))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, Refusals.HomePartyIncomplete);
        if (characters.Distinct().Count() < Slots || cards.Distinct().Count() < cards.Count)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "同じものを重複して配置することはできません");
        if (characters.Except(OwnedCharacters(player)).Any()
            || cards.Except(player.Cards.Select(static card => card.CardId)).Any())
            throw new GameError(ErrorCode.InvalidInventoryOperation, "所持していないものは配置できません");

        var layout = player.State<HomeLayout>();
        layout.Characters = characters;
        layout.Cards = [.. request.CardIdList.Select(static id => Math.Max(id, 0))];
        return new();
    }

    static IEnumerable<int> OwnedCharacters(Player player) =>
        player.Units.Characters.Select(static character => character.CharacterId);

    /// <summary>
    /// Until the player has chosen, the members are those of the first party, and then whoever else there is.
    /// </summary>
    static HomeMember MembersOf(Player player)
    {
        var layout = player.State<HomeLayout>();
        var party = player.Decks.Where(static row => row is { DeckNo: 1, CharacterId: > 0 })
            .OrderBy(static row => row.Idx);
        var characters = Padded(layout.Characters.Union(party.Select(static row => row.CharacterId))
            .Union(OwnedCharacters(player)));
        var cards = Padded(layout.Cards);
        return new()
        {
            CharacterId1 = characters[0], CharacterId2 = characters[1],
            CharacterId3 = characters[2], CharacterId4 = characters[3],
            CardId1 = cards[0], CardId2 = cards[1], CardId3 = cards[2], CardId4 = cards[3]
        };

        static int[] Padded(IEnumerable<int> ids) => [.. ids.Concat(new int[Slots]).Take(Slots)];
    }

    /// <summary>Names the battle that broke off, so that the game can offer to go on with it.</summary>
    static void OfferAgain(ResponseGet answer, OpenBattle battle, MasterTables master)
    {
        answer.PlayingBattleCategory = (int)battle.Category;
        answer.QuestId = battle.QuestId;
        answer.BattleDeckNo = battle.DeckNo;
        answer.TargetFollowCode = battle.OtherPlayer;
        answer.RaidFollowCode = battle.Category == BattleCategory.Raid ? battle.OtherPlayer : "";
        if (battle.Category == BattleCategory.Tower && master.Find<MTowerHierarchy>(battle.QuestId) is { } floor)
        {
            answer.TowerId = floor.TowerId;
            answer.Hierarchy = floor.Hierarchy;
        }
    }
}

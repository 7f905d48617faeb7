using System.Text.Json;
using Google.Protobuf;
using Nerith.Api.User;
using Nerith.Formats;
using Nerith.General;
using Nerith.Makers.MasterData;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Makers.Tests;

/// <summary>The authored world can be played through: nothing in it is out of reach.</summary>
public sealed class WorldTests
{
    static readonly MasterSet world = MasterPacker.Read();

    static HashSet<int> Reached(IEnumerable<int> starts, Func<int, IEnumerable<int>> next)
    {
        var reached = starts.ToHashSet();
        for (var open = new Queue<int>(reached); open.TryDequeue(out var id);)
            foreach (var other in next(id).Where(reached.Add))
                open.Enqueue(other);
        return reached;
    }

    [Fact]
    public void Every_quest_is_opened_by_another()
    {
        var story = world.Rows<MMainStoryQuest>().ToDictionary(quest => quest.Id);
        Assert.Empty(story.Keys.Except(Reached([story.Keys.Min()], id => story[id].NextOpenQuestIdsArray)));

        var events = world.Rows<MEventStoryQuest>().ToDictionary(quest => quest.Id);
        var open = events.Keys.Where(id => events[id].IsInitialOpen == 1);
        Assert.Empty(events.Keys.Except(Reached(open, id => events[id].NextOpenQuestIdsArray)));
    }

    [Fact]
    public void An_event_of_each_kind_is_running()
    {
        var now = $"{DateTime.UtcNow.AddHours(9):u}";
        var running = world.Rows<MEvent>()
            .Where(row => string.CompareOrdinal(row.StartAt, now) < 0 && string.CompareOrdinal(now, row.EndAt) < 0);
        Assert.Equal([eEventTypes.None], Enum.GetValues<eEventTypes>().Except(running.Select(row => (eEventTypes)row.Type)));
    }

    [Fact]
    public void Every_item_can_be_won_or_bought()
    {
        var given = from table in world.Tables
                    from IMessage row in table.Rows
                    let fields = row.Descriptor.Fields.InFieldNumberOrder()
                    from pair in fields.Zip(fields.Skip(1))
                    where pair.First.Name.StartsWith("reward_type") || pair.First.Name.StartsWith("item_type")
                          || (pair.First.Name, pair.Second.Name) is ("type", "reward_id" or "target_id")
                    where pair.First.Accessor.GetValue(row) is (int)eRewardTypes.Item
                    select (int)pair.Second.Accessor.GetValue(row);
        Assert.Empty(world.Rows<MItem>().ExceptBy(given, item => item.Id).Select(item => item.Name));
    }

    [Fact]
    public void A_board_s_neighbours_touch_and_its_skill_nodes_reach_the_top_level()
    {
        var boards = world.Rows<MHeartScope>()
            .GroupBy(node => node.CharacterId, (_, nodes) => nodes.ToDictionary(node => node.NodeId));
        foreach (var board in boards)
        {
            Assert.Equal(1, board.Values.Single(node => node.IsStart == 1).NodeId);
            Assert.Equal(9, board.Values.Count(node => node.RewardType == (int)eRewardTypes.MainSkillLevel));
            Assert.Equal(128, Reached([1], id => board[id].RelationSphereBoardIdArray).Count);
            foreach (var node in board.Values)
                Assert.Equal(board.Keys.Where(other => Touch(node, board[other])), node.RelationSphereBoardIdArray);
        }

        static bool Touch(MHeartScope a, MHeartScope b) =>
            (Math.Abs(a.PositionX - b.PositionX), Math.Abs(a.PositionY - b.PositionY)) is (2, 0) or (1, 1);
    }

    [Fact]
    public void A_newcomer_owns_what_exists_and_fields_what_she_owns()
    {
        var start = JsonDocument.Parse(File.ReadAllText(ContentFolder.At("Server/newcomer.json"))).RootElement;
        var owned = ResponseGetInventories.Parser.ParseJson(start.GetProperty("inventories").GetRawText());
        var decks = ResponseGet.Parser.ParseJson(start.GetProperty("account").GetRawText()).DeckSet.DeckList;

        Assert.Empty(owned.TUserCharacterInventoryList.Select(her => (her.CharacterId, her.Rare))
            .Except(world.Rows<MCharacter>().Select(row => (row.Id, row.Rare))));
        Assert.Empty(owned.TUserCardInventoryList.Select(card => (card.CardId, card.Rare))
            .Except(world.Rows<MCard>().Select(row => (row.Id, row.Rare))));
        Assert.Empty(owned.TUserItemInventoryList.ExceptBy(world.Rows<MItem>().Select(row => row.Id), item => item.ItemId));
        Assert.Empty(owned.TUserWeaponInventoryList.ExceptBy(world.Rows<MWeapon>().Select(row => row.Id),
            weapon => weapon.WeaponId));
        Assert.Empty(decks.ExceptBy(owned.TUserCharacterInventoryList.Select(her => her.CharacterId), unit => unit.CharacterId));
        Assert.Empty(decks.ExceptBy(owned.TUserCardInventoryList.Select(card => card.CardId).Append(0), unit => unit.CardId1));
    }
}

using Nerith.Formats;
using Nerith.Makers.MasterData;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Makers.Tests;

public sealed class PackerTests : IDisposable
{
    /// <summary>Ten lines, below which quests follow.</summary>
    const string Story = "[m_main_story_chapter]; id; 1; 2; [m_scenario]; id; 1; [m_main_story_quest]; "
        + "main_story_chapter_id = {floor(id / 100)} | scenario_id = 1; id | next_open_quest_ids_array; ";

    readonly string folder = Directory.CreateTempSubdirectory("miravale-tables").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// Packs one small file, whose lines are written with ";" between them, by the game's own columns.
    /// </summary>
    MasterSet Pack(string lines)
    {
        File.Copy(ContentFolder.At("MasterData/columns.txt"), Path.Combine(folder, "columns.txt"));
        File.WriteAllLines(Path.Combine(folder, "small.txt"), lines.Split(';'));
        return MasterPacker.Read(folder);
    }

    [Fact]
    public void Rows_are_sorted_and_name_each_other_by_keys()
    {
        var set = Pack("""
            [m_quest_reward]; id | reward_type_1 | reward_type_2 | reward_type_3; 1 | Item tea 3 | Money 500 | Crystal 50;
            [m_item]; type = HeartItem; id | $key | name | type; 7 | tea | お茶 | RecoverItemStamina; 2 | | ハート
            """);

        Assert.Equal([(2, "ハート", 1300), (7, "お茶", 1100)], set.Rows<MItem>().Select(item => (item.Id, item.Name, item.Type)));
        var expected = new MQuestReward
        {
            Id = 1, RewardType1 = 2, RewardId1 = 7, RewardQuantity1 = 3,
            RewardType2 = 9997, RewardId2 = 1, RewardQuantity2 = 500,
            RewardType3 = 9999, RewardId3 = 0, RewardQuantity3 = 50
        };
        Assert.Equal(expected, set.Rows<MQuestReward>().Single());
    }

    [Fact]
    public void A_rule_makes_a_row_for_each_pass_of_its_loops()
    {
        var set = Pack("""
            [sizes]; key | factor; small | 1; large | 10;
            [m_item] for size in sizes for n in 1..3 if n != 2; name = {size.key} {effect_value} | effect_value = {size.factor * n}
            """);

        Assert.Equal([(1, "small 1"), (2, "small 3"), (3, "large 10"), (4, "large 30")],
            set.Rows<MItem>().Select(item => (item.Id, item.Name)));
    }

    [Theory]
    [InlineData("1 + 2 * 3 ^ 2 - -1", "20")]
    [InlineData("10 - 4 - 3", "3")]
    [InlineData("5 / 2", "3")]                       // rounded only when it is written
    [InlineData("5 / 2 * 2", "5")]
    [InlineData("0 and 0 or 2 > 1", "1")]
    [InlineData("if(1, 'yes', elements['none'])", "yes")]  // the other branch is not worked out
    [InlineData("elements['Wind 1'].word", "風 火")]
    [InlineData("join(word('a b', 3), cycle('a b', 3), pad(7, 2))", "a07")]
    [InlineData("where(elements, 'word', '水')", "2")]
    [InlineData("join(place('a b', 'b'), place('a b', 'c'))", "20")]
    public void Formulas_are_worked_out(string formula, string value) =>
        Assert.Equal(value, Pack($"[m_item]; name = {{{formula}}}").Rows<MItem>()[0].Name);

    [Theory]
    [InlineData("id | name", 1, "begins with the name of a table")]
    [InlineData("# none; [m_itme]; id; 1", 2, "no master table m_itme")]
    [InlineData("[m_item]; id | nmae; 1 | a", 2, "no column \"nmae\"")]
    [InlineData("[m_item]; id | name; 1 | a | b", 3, "3 cells stand under 2 columns")]
    [InlineData("[m_item]; id | id; 1 | 2", 2, "names id twice")]
    [InlineData("[m_item]; id; 1; ; 1", 5, "the id 1 twice")]
    [InlineData("[m_item]; id; 0", 3, "ids begin at 1")]
    [InlineData("[m_item]; id | effect_value; 1 | many", 3, "\"many\" is not a whole number")]
    [InlineData("[m_item]; id | type; 1 | Hert", 3, "\"Hert\" is none of")]
    [InlineData("[m_training_item]; id | item_id; 1 | 9", 3, "m_item has no row \"9\"")]
    [InlineData("[m_quest_reward]; reward_type_1; Card 1001 1", 3, "m_card has no row \"1001\"")]
    [InlineData("[m_quest_reward]; reward_type_1; Item 0 1", 3, "names nothing")]
    [InlineData("[m_quest_reward]; reward_type_1; Item 5", 3, "should read like")]
    [InlineData("[m_event]; id | end_at; 1 | 2024-02-30 00:00:00", 3, "is not a date")]
    [InlineData("[m_item]; name = {description}; description = {name}", 2, "from itself")]
    [InlineData("[m_item]; name = {(1 + 2}", 2, "\")\" is missing")]
    [InlineData("[m_item]; name = {1 + 2", 2, "brace")]
    [InlineData("[m_item] for x in nowhere", 1, "nothing is called \"nowhere\"")]
    [InlineData("[m_item] for x in m_item", 1, "made from itself")]
    [InlineData("[sizes]; size; 1; big; [m_item] for s in sizes; effect_value = {s.size * 2}", 6,
        "\"big\" is not a number (for small.txt:4)")]
    [InlineData("[sizes]; key; small; [m_item] for size in sizes for other in sizes[size.kind]; name = {size.key}", 4,
        "no column \"kind\" (for small.txt:3)")]
    [InlineData(Story + "101 | 102; 102; 103", 13, "no quest opens 103")]
    [InlineData(Story + "101 | 102 103; 102 | 103; 103", 13, "101 and 102 both open 103")]
    [InlineData(Story + "101 | 102; 102; 103 | 104; 104 | 103", 13, "103 is opened by 104")]
    [InlineData(Story + "101 | 201; 102 | 202; 201 | 102; 202", 12, "102 is opened by 201")]
    [InlineData(Story + "101 | 150; 150", 12, "belongs to a hard quest")]
    [InlineData("[m_main_story_chapter]; id; 1; 3", 4, "2 is missing")]
    [InlineData("[m_match_rank]; id | rank; 1 | 2", 3, "id is its rank")]
    [InlineData("[m_tower_hierarchy]; id | hierarchy; 1 | 1; 2 | 1", 4, "id is its number")]
    [InlineData("[m_battle_enemy_skill]; id; 1", 3, "needs an effect")]
    [InlineData("[m_growth_exp]; type | level | exp; Card | 1 | 0; Card | 2 | 0", 4, "more experience")]
    [InlineData("[m_mission] for n in 1..10; panel_no = 1 | category = {if(n == 9, 22, 1)}", 1, "PanelComplete")]
    [InlineData("[m_gacha_lot]; heavy; 9000; 999", 3, "come to 9999")]
    [InlineData("[m_battle_voice]; cue_sheet; one; other", 4, "are in one")]
    [InlineData("[board]; drawing; * h; .       h; [m_item] for node in board_nodes", 4, "no way leads")]
    public void What_is_wrong_is_named_with_its_file_and_line(string lines, int line, string fault)
    {
        var message = Assert.Throws<MasterDataException>(() => Pack(lines)).Message;
        Assert.StartsWith($"small.txt:{line}: ", message);
        Assert.Contains(fault, message);
    }

    [Fact]
    public void A_changed_copy_of_the_tables_is_read_back_from_its_three_files()
    {
        var set = MasterPacker.Read();
        set.Rows<MItem>()[0].Name = "新しい名前";
        set.Write(folder);

        var loaded = MasterSet.Load(folder);
        Assert.Equal("新しい名前", loaded.Rows<MItem>().First().Name);
        Assert.Equal(set.Rows<MHeartScope>(), loaded.Rows<MHeartScope>());
    }
}

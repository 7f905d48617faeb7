/*
 * Checks what an update does to saves when quests 248 and 249 are put in after quest 207. Insert
 * packs an edited copy of the master data once, into static tables that both tests use. The first
 * test plays on the ordinary tables, closes that server and opens the same save file with the
 * longer ones; the second starts a new player on the longer tables.
 */
using Nerith.Api.Story;
using Nerith.Makers.MasterData;
using static Nerith.General.BattleCategory;

namespace Nerith.Server.Tests;

/// <summary>
/// An update inserts two quests into the middle of chapter 2. Players may have saves from anywhere in the story.
/// </summary>
public sealed class StoryInsertionTests : IDisposable
{
    /// <summary>
    /// The place of a line in story.txt sets the order of play, not the number: 207, 248, 249, then
    /// 208.
    /// </summary>
    const int Before = 207, Scene = 248, Battle = 249, After = 208, Finale = 214, LastScene = 215, NextChapter = 301;

    static readonly MasterTables longer = Insert($"{Before} ",
        $"{Scene} | 試しの場面 | forest_C | | | | 森の奥で、何かが起きる。",
        $"{Battle} | 試しの戦い | forest_C | 7 | pack | Wind");

    readonly string saves = Path.GetTempFileName();

    public void Dispose() => File.Delete(saves);

    [Fact]
    public void A_player_who_is_past_the_inserted_quests_keeps_all_that_was_open_and_may_play_them_too()
    {
        var id = "";
        int[] open;
        using (var old = new Testbed(saves))
        {
            var device = old.NewPlayer(static player => player.ClearAllBefore(MainQuest, Finale));
            // The first win pays a reward here, which gives the empty list after the update its
            // meaning: the same quest does not pay twice.
            Assert.NotEmpty(device.Win(MainQuest, Finale).FirstResultList);
            device.Win(MainQuest, LastScene);
            id = device.Id;
            open = Open(device);
            Assert.Contains(NextChapter, open);
        }

        using var updated = new Testbed(saves, master: longer);
        var veteran = new Device(updated, id);
        // Both sides are sorted, so only the contents count. Concat keeps duplicates, so a quest
        // listed twice would fail.
        Assert.Equal(open.Concat([Scene, Battle]).Order(), Open(veteran).Order());
        Assert.Empty(veteran.Win(MainQuest, Finale).FirstResultList);

        // The battle starts although the scene before it has not been played, as both are already
        // open.
        Assert.Null(veteran.Refusal(Start(Battle, Battle)));
        var end = veteran.Call<ResponseEnd>(veteran.End(MainQuest, BattleEndType.Win));
        Assert.DoesNotContain(end.FirstResultList, static reward => reward.RewardType == (int)eRewardTypes.GachaTicket);
        Assert.Equal(open.Concat([Scene, Battle]).Order(), Open(veteran).Order());
    }

    [Fact]
    public void A_player_who_comes_to_the_inserted_quests_plays_them_in_their_place()
    {
        using var server = new Testbed(master: longer);
        var device = server.NewPlayer(static player => player.ClearUpTo(MainQuest, Before));
        foreach (var (quest, battle) in new[] { (Scene, 0), (Battle, Battle), (After, 0) })
        {
            // The server's own order matters here: the last quest listed must be the next to play,
            // so ending one has to open the following one.
            Assert.Equal(quest, Open(device)[^1]);
            Assert.Null(device.Refusal(Start(quest, battle)));
            Assert.Null(device.Refusal(device.End(MainQuest, BattleEndType.Win)));
        }
    }

    static int[] Open(Device device) =>
        [.. device.Quests().MainQuestNormalProgressList.Select(static quest => quest.QuestId)];

    static Request Start(int quest, int battle) => new("story/start",
        new RequestStart { QuestType = (int)MainQuest, QuestId = quest, BattleId = battle, DeckNo = 1, FollowCode = "0" });

    /// <summary>The game's own world with more lines in the list of the story.</summary>
    static MasterTables Insert(string after, params string[] lines)
    {
        var folder = Directory.CreateTempSubdirectory("miravale-story").FullName;
        try
        {
            var tables = ContentFolder.At("MasterData");
            foreach (var file in Directory.EnumerateFiles(tables, "*.txt", SearchOption.AllDirectories))
            {
                var copy = Path.Combine(folder, Path.GetRelativePath(tables, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy);
            }
            var story = Path.Combine(folder, "Quests", "story.txt");
            var text = File.ReadAllLines(story).ToList();
            // Adding 1 moves past the matching line. Without a match, -1 becomes 0 and the lines
            // go to the top.
            text.InsertRange(1 + text.FindIndex(line => line.StartsWith(after, StringComparison.Ordinal)), lines);
            File.WriteAllLines(story, text);

            // Load reads what Write has packed into this folder, so it must follow Write and
            // finish before the folder is deleted.
            MasterPacker.Read(folder).Whole().Write(folder);
            return MasterSet.Load(folder);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}

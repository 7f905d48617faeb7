using Nerith.Api.DataDungeon;
using Nerith.UI;
using static Nerith.General.ItemNavigateDialogPresenter;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests.Dialogs;

public sealed class ItemNavigationTests
{
    /// <summary>Gives the player the first story quests that drop the story's commonest item, and tells that item.</summary>
    public static int OpenFirstPlaces(int count)
    {
        var item = MasterData.GetMItemNavigateAll().Where(row => row.Type == (int)NavigateQuestType.MainQuest)
            .CountBy(row => row.ItemId).MaxBy(pair => pair.Value).Key;
        foreach (var row in GenerateNavigateList(item).Take(count))
            LocalUser.Instance.UpdateMainNormalQuest(new Api.Mainquest.Quest { QuestId = row.QuestId });
        return item;
    }

    [Fact]
    public async Task An_open_quest_asks_first_and_then_is_chosen_for_the_quest_scene()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var item = OpenFirstPlaces(1);
        using var dialog = Dialog.Instance.AddItemNavigateDialog(ItemIconType.Item, item).Subscribe();
        var rows = Dialog.Instance.AddDialogPresenter!.Node.AllBelow<ItemNavigateElement>()
            .Select(row => row.Node.Below<Button>()!).ToList();
        Assert.Equal([true, false], rows.Take(2).Select(row => row.Interactable));
        rows[0].Node.Name = "first";
        await player.Wait(0.5);

        await player.Tap("first");
        await player.Wait(0.5);
        await player.Tap("btnCancel");
        await player.Wait(0.6);
        Assert.Equal(1, Dialog.Instance.DialogCount);

        await player.Tap("first");
        await player.Wait(0.5);
        await player.Tap("btnOk");
        var place = GenerateNavigateList(item)[0];
        Assert.Equal((place.ChapterId, place.QuestId),
            (ResumeSettings.Instance.WorldMapChapterID.Value, ResumeSettings.Instance.WorldMapEpisodeID.Value));
        await player.WaitForScene("Quest");
    }

    [Fact]
    public async Task Every_place_is_listed_and_opens_by_the_rule_of_its_kind()
    {
        await using var player = await Session.LoggedIn();
        var user = LocalUser.Instance;
        var places = MasterData.GetMItemNavigateAll().DistinctBy(row => (row.ItemId, row.Type, row.QuestId)).CountBy(row => row.ItemId);
        Assert.All(places, item => Assert.Equal(item.Value, GenerateNavigateList(item.Key).Count));

        user.ClearQuestDatas();
        var hard = MasterData.GetMMainStoryQuestAll().First(row => row.IsHard == 1);
        user.UpdateMainHardQuest(new Api.Mainquest.Quest { QuestId = hard.Id });
        Assert.False(ItemNavigateElement.IsOpenedQuest(hard));
        user.UpdateMainNormalQuest(new Api.Mainquest.Quest { QuestId = 101 });
        Assert.True(ItemNavigateElement.IsOpenedQuest(hard));

        const int runningEvent = 2, endedEvent = 3;
        static MEventStoryQuest OfEvent(int id) => new() { Id = 1, EventId = id };
        user.UpdateEventNormalQuest(new Api.Mainquest.Quest { QuestId = 1 });
        Assert.True(ItemNavigateElement.IsOpenedQuest(OfEvent(runningEvent)));
        Assert.False(ItemNavigateElement.IsOpenedQuest(OfEvent(endedEvent)));

        // The newcomer has not been taught dungeons yet.
        user.UpdateDungeonQuest(new Dungeon { Type = 1, DungeonQuestList = { new DungeonQuest { Id = 101, IsPlayable = 1 } } });
        Assert.False(ItemNavigateElement.IsOpenedQuest(MasterData.GetMDungeonQuest(101)!));
    }
}

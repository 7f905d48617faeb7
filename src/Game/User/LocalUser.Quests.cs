/*
 * Keeps the fetched progress in main, event, dungeon, tower and character quests, each in an
 * inventory searched by key. UpdateQuest takes a whole answer: it clears everything, fills the
 * lists, notes the day and then raises QuestsFetched. The single update methods put records into
 * the lists without clearing them. IsSetQuestDatas decides from the day and the filled lists
 * whether a new fetch is needed. Character quests are filled separately, one inventory for each
 * character, and the data of the assists is replaced as a whole.
 */
using Nerith.Api.DataDungeon;
using Nerith.Api.DataTower;
using Nerith.Api.DataUserFriend;
using Nerith.Api.Quest;
using CharacterStoryQuest = Nerith.Api.Charaquest.CharacterStoryQuest;
using Quest = Nerith.Api.Mainquest.Quest;

namespace Nerith.General;

/// <summary>
/// The player's progress in each kind of quest. A battle makes it outdated: it is cleared and fetched again.
/// </summary>
public sealed partial class LocalUser
{
    readonly Inventory<Quest> mainNormalQuests = new(static quest => quest.QuestId, static quest => quest.QuestId);
    readonly Inventory<Quest> mainHardQuests = new(static quest => quest.QuestId, static quest => quest.QuestId);
    readonly Inventory<Quest> eventNormalQuests = new(static quest => quest.QuestId, static quest => quest.QuestId);
    readonly Inventory<Dungeon> dungeonQuests = new(static dungeon => dungeon.Type, static dungeon => dungeon.Type);
    readonly Inventory<Tower> towerQuests = new(static tower => tower.Id, static tower => tower.Id);
    readonly Dictionary<int, Inventory<CharacterStoryQuest>> characterQuests = [];
    /// <summary>
    /// Keeps no past signal: whoever subscribes after a fetch hears of the next one, and has to ask
    /// IsSetQuestDatas about the present.
    /// </summary>
    readonly Subject<Unit> questsFetched = new();
    FriendData assists = new();

    /// <summary>The day on which the lists were fetched. The tries at dungeons are only valid on that day.</summary>
    int? questsDay;

    /// <summary>Raised each time that all lists have been fetched.</summary>
    public Observable<Unit> QuestsFetched => questsFetched;

    public Quest? GetMainNormalQuest(int questId) => mainNormalQuests.Find(questId);
    public Quest? GetMainHardQuest(int questId) => mainHardQuests.Find(questId);
    public Quest? GetEventNormalQuest(int questId) => eventNormalQuests.Find(questId);
    /// <summary>
    /// An EventId of 1 or more leads to the event list, and 0 to the normal main list. Hard quests
    /// are not searched here.
    /// </summary>
    public Quest? GetQuestData(MMainStoryQuest? row) =>
        row is null ? null : row.EventId >= 1 ? GetEventNormalQuest(row.Id) : GetMainNormalQuest(row.Id);

    /// <summary>The dungeon in whose list the place of a type holds the quest.</summary>
    public Dungeon? GetDungeonQuest(int dungeonType, int questId) =>
        dungeonQuests.FirstOrDefault(dungeon =>
            dungeon.DungeonQuestList.ElementAtOrDefault(dungeonType - 1)?.Id == questId);
    public Tower? GetTowerQuest() => towerQuests.FirstOrDefault();

    public Inventory<CharacterStoryQuest> GetCharacterQuest(int characterId)
    {
        // An unknown character gets an empty inventory, which is stored, so the result is never
        // null and later updates reach the same object. That holds until ClearQuestDatas, after
        // which a new one is made.
        if (!characterQuests.TryGetValue(characterId, out var quests))
            characterQuests[characterId] = quests = new(static quest => quest.Id, static quest => quest.Id);
        return quests;
    }

    public CharacterStoryQuest? GetCharacterNormalQuest(int characterId, int questId) =>
        GetCharacterQuest(characterId).Find(questId);
    /// <summary>
    /// Searches the characters already held and adds no entry, unlike the overload with a
    /// character, which stores an empty inventory for an unknown one.
    /// </summary>
    public CharacterStoryQuest? GetCharacterNormalQuest(int questId) =>
        characterQuests.Values.Select(quests => quests.Find(questId)).FirstOrDefault(static quest => quest is not null);

    /// <summary>
    /// These four give out the live inventories, so ClearQuestDatas also empties them for a caller
    /// who holds one.
    /// </summary>
    public Inventory<Quest> GetMainNormalQuestAll() => mainNormalQuests;
    public Inventory<Quest> GetMainHardQuestAll() => mainHardQuests;
    public Inventory<Quest> GetEventNormalQuestAll() => eventNormalQuests;
    public Inventory<Dungeon> GetDungeonQuestAll() => dungeonQuests;

    public FriendData GetAssistsData() => assists;
    public void UpdateAssistsData(FriendData data) => assists = data;

    public void UpdateMainNormalQuest(params IEnumerable<Quest> quests) => mainNormalQuests.Put(quests);
    public void UpdateMainHardQuest(params IEnumerable<Quest> quests) => mainHardQuests.Put(quests);
    public void UpdateEventNormalQuest(params IEnumerable<Quest> quests) => eventNormalQuests.Put(quests);
    public void UpdateDungeonQuest(params IEnumerable<Dungeon> dungeons) => dungeonQuests.Put(dungeons);
    public void UpdateTowerQuest(params IEnumerable<Tower> towers) => towerQuests.Put(towers);
    public void UpdateCharacterQuest(int characterId, CharacterStoryQuest quest) =>
        GetCharacterQuest(characterId).Put(quest);

    /// <summary>
    /// Being set means holding at least one record: an empty list from the server reads the same as
    /// one not fetched.
    /// </summary>
    public bool IsSetMainNormalQuest() => mainNormalQuests.Count > 0;
    public bool IsSetMainHardQuest() => mainHardQuests.Count > 0;
    public bool IsSetEventNormalQuest() => eventNormalQuests.Count > 0;
    public bool IsSetDungeonQuest() => dungeonQuests.Count > 0;
    public bool IsSetTowerQuest() => towerQuests.Count > 0;
    /// <summary>
    /// One filled list of the three is enough here, while IsSetQuestDatas wants all of them, the
    /// dungeons and the tower.
    /// </summary>
    public bool IsSetQuest() => IsSetMainNormalQuest() || IsSetMainHardQuest() || IsSetEventNormalQuest();

    /// <summary>Whether every kind of quest has been fetched today. If not, the quest scene fetches them.</summary>
    public bool IsSetQuestDatas() => !(questsDay < TimeEx.Today)
        && IsSetMainNormalQuest() && IsSetMainHardQuest() && IsSetEventNormalQuest() && IsSetDungeonQuest()
            && IsSetTowerQuest();

    /// <summary>
    /// Uses TryGetValue, because GetCharacterQuest would store an empty inventory just for the
    /// question.
    /// </summary>
    public bool IsSetCharacterQuest(int characterId) =>
        characterQuests.TryGetValue(characterId, out var quests) && quests.Count > 0;
    public bool IsSetCharacterQuest() => characterQuests.Values.Any(static quests => quests.Count > 0);

    public void ClearQuestDatas()
    {
        // questsDay and the assists stay. The emptied lists alone make IsSetQuestDatas false.
        mainNormalQuests.Clear();
        mainHardQuests.Clear();
        eventNormalQuests.Clear();
        dungeonQuests.Clear();
        towerQuests.Clear();
        // Drops the inventories themselves without emptying them, so one obtained earlier keeps
        // its old quests and gets no more updates.
        characterQuests.Clear();
    }

    public void UpdateQuest(ResponseGet quests)
    {
        // Clearing first removes quests that the new answer no longer names. It also drops the
        // character quests, which this method does not refill.
        ClearQuestDatas();
        UpdateEventList(quests.EventList);
        UpdateMainNormalQuest(quests.MainQuestNormalProgressList);
        UpdateMainHardQuest(quests.MainQuestHardProgressList);
        UpdateEventNormalQuest(quests.EventQuestNormalProgressList);
        UpdateDungeonQuest(quests.DungeonList);
        // Without a tower in the answer the list stays empty, and IsSetQuestDatas stays false.
        if (quests.TowerInfo is { } tower)
            UpdateTowerQuest(tower);
        // Lists fetched on day 10 fail the check on day 11. Before the first fetch the day is
        // null, and a comparison with null is false, so then the lists alone decide.
        questsDay = TimeEx.Today;
        // Comes last, because subscribers run inside this call and should find the lists and the
        // day complete.
        questsFetched.OnNext(Unit.Default);
    }
}

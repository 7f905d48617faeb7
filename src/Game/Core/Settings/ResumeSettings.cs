using System.Globalization;
using Nerith.Api.DataDungeon;
using Nerith.Api.DataUserFriend;
using MainQuest = Nerith.Api.Mainquest.Quest;

namespace Nerith.General;

/// <summary>
/// Values that quest screens and battles pass on through scene changes. Some are stored on the device, so that an
/// interrupted battle can go on after a restart and the last decks are remembered.
/// </summary>
public sealed class ResumeSettings : IDisposable
{
    public enum QuestType
    {
        MainQuest, CharaStory, Dungeon, PvP, PvPMock, EventQuest, Tarsk, Tower, EventPvP, Memory, None
    }

    public enum DungeonType { Portal, Exp, Weapon, Ether, Heart, Count }

    public enum ScenarioPlayMode { Quest, PlayBack, Non }

    /// <summary>A list of quests and how far it was scrolled, to be restored on the way back.</summary>
    public sealed record MainQuestInfo(IReadOnlyList<MainQuest> QuestList, float ScrollPos);

    public sealed record EventQuestInfo(IReadOnlyList<MainQuest> QuestList, float ScrollPos);

    public sealed record DungeonQuestInfo(IReadOnlyList<DungeonQuest> QuestList, int DungeonType, float ScrollPos);

    const string ReviewKey = "ResumeSettingsIsReview";

    static readonly PerGame<ResumeSettings?> instance = new(static () => null);
    readonly List<Action> loads = [];
    readonly List<Action> saves = [];
    readonly List<string> keys = [];
    readonly List<IDisposable> fields = [];

    ResumeSettings()
    {
        NowHomeCharacterId = Held(0);
        mainQuestInfo = Held<MainQuestInfo?>(null);
        eventQuestInfo = Held<EventQuestInfo?>(null);
        dungeonQuestInfo = Held<DungeonQuestInfo?>(null);
        remainAutoQuestTimes = Held(0);
        FriendAssist = Held(new Friend());
        OpenLimitedShopCount = Held(0);
        WorldMapDifficulty = Held(0);
        WorldMapChapterID = Held(0);
        WorldMapEpisodeID = Held(0);
        EventID = Held(0);
        EventMapDifficulty = Held(0);
        BattleId = Stored(nameof(BattleId), 0);
        DeckId = StoredAtOnce(nameof(DeckId), 1);
        PvPDefenseDeckId = StoredAtOnce(nameof(PvPDefenseDeckId), 1);
        DebugDeckId = Stored(nameof(DebugDeckId), 1);
        DebugBattleBackgroundId = Stored(nameof(DebugBattleBackgroundId), 0);
        IsCharaNone = Stored(nameof(IsCharaNone), 0);
        AI = Stored(nameof(AI), 0);
        BattleStatus = Stored(nameof(BattleStatus), 0);
        BattleData = Stored(nameof(BattleData), "");
        BattleType = Stored(nameof(BattleType), 0);
        DiscovererFollowCode = Stored(nameof(DiscovererFollowCode), "");
        IsRetry = Held(0);
        IsSkip = Held(0);
        dungeonType = Stored(nameof(dungeonType), DungeonType.Portal);
        DungeonQuestID = Stored(nameof(DungeonQuestID), 0);
        TowerType = Held(0);
        TowerHierarchy = Held(0);
        TowerQuestID = Held(0);
        RaidBattleDifficulty = Held(0);
        UserRaidBattleID = Held(0);
        IsLimitedPvP = Stored(nameof(IsLimitedPvP), false);
        RivalFollowCode = Stored(nameof(RivalFollowCode), "");
        RivalName = Stored(nameof(RivalName), "");
        RivalRank = Stored(nameof(RivalRank), 0);
        PvPAttackDeckTotalPower = Stored(nameof(PvPAttackDeckTotalPower), 0);
        PvPDefenseDeckTotalPower = Stored(nameof(PvPDefenseDeckTotalPower), 0);
        questType = Stored(nameof(questType), QuestType.MainQuest);
        scenarioPlayMode = Stored(nameof(scenarioPlayMode), ScenarioPlayMode.Quest);
        IsEXChallenge = Stored(nameof(IsEXChallenge), 0);
        IsShowAttCircle = Stored(nameof(IsShowAttCircle), 1);
        ResponseMemory = Held<Api.Quest.ResponseMemory?>(null);
        RandomState = Held<(uint, uint, uint, uint)>(default);
        LoadFromPlayerPrefs();
    }

    public static ResumeSettings Instance => instance.Value ??= new ResumeSettings();

    public ReactiveProperty<int> NowHomeCharacterId { get; }
    public ReactiveProperty<MainQuestInfo?> mainQuestInfo { get; }
    public ReactiveProperty<EventQuestInfo?> eventQuestInfo { get; }
    public ReactiveProperty<DungeonQuestInfo?> dungeonQuestInfo { get; }

    /// <summary>How often the current quest still repeats by itself.</summary>
    public ReactiveProperty<int> remainAutoQuestTimes { get; }
    public ReactiveProperty<Friend> FriendAssist { get; }

    /// <summary>
    /// The number of open limited shops at the start of the quest. The result screen shows whether more have opened.
    /// </summary>
    public ReactiveProperty<int> OpenLimitedShopCount { get; }
    public ReactiveCollection<long> ValidSpecialOfferIdList { get; } = [];

    public ReactiveProperty<int> WorldMapDifficulty { get; }
    public ReactiveProperty<int> WorldMapChapterID { get; }
    public ReactiveProperty<int> WorldMapEpisodeID { get; }
    public ReactiveProperty<int> EventID { get; }
    public ReactiveProperty<int> EventMapDifficulty { get; }

    /// <summary>A battle row, a tower floor or the player's raid battle; 0 against other players.</summary>
    public ReactiveProperty<int> BattleId { get; }
    public ReactiveProperty<int> DeckId { get; }
    public ReactiveProperty<int> PvPDefenseDeckId { get; }
    public ReactiveProperty<int> DebugDeckId { get; }
    public ReactiveProperty<int> DebugBattleBackgroundId { get; }

    /// <summary>Deck places left out of the next battle: bit 3 is the first, bit 0 the fourth.</summary>
    public ReactiveProperty<int> IsCharaNone { get; }
    public ReactiveProperty<int> AI { get; }
    public ReactiveProperty<int> BattleStatus { get; }

    /// <summary>The battle's data as JSON.</summary>
    public ReactiveProperty<string> BattleData { get; }
    public ReactiveProperty<int> BattleType { get; }
    public ReactiveProperty<string> DiscovererFollowCode { get; }
    public ReactiveProperty<int> IsRetry { get; }
    public ReactiveProperty<int> IsSkip { get; }
    public ReactiveProperty<DungeonType> dungeonType { get; }
    public ReactiveProperty<int> DungeonQuestID { get; }
    public ReactiveProperty<int> TowerType { get; }
    public ReactiveProperty<int> TowerHierarchy { get; }
    public ReactiveProperty<int> TowerQuestID { get; }
    public ReactiveProperty<int> RaidBattleDifficulty { get; }
    public ReactiveProperty<int> UserRaidBattleID { get; }
    public ReactiveProperty<bool> IsLimitedPvP { get; }
    public ReactiveProperty<string> RivalFollowCode { get; }
    public ReactiveProperty<string> RivalName { get; }
    public ReactiveProperty<int> RivalRank { get; }
    public ReactiveProperty<int> PvPAttackDeckTotalPower { get; }
    public ReactiveProperty<int> PvPDefenseDeckTotalPower { get; }
    public ReactiveProperty<QuestType> questType { get; }
    public ReactiveProperty<ScenarioPlayMode> scenarioPlayMode { get; }
    public ReactiveProperty<int> IsEXChallenge { get; }
    public ReactiveProperty<int> IsShowAttCircle { get; }
    public ReactiveProperty<Api.Quest.ResponseMemory?> ResponseMemory { get; }

    /// <summary>Where the game's random numbers stood before a battle took them over.</summary>
    public ReactiveProperty<(uint, uint, uint, uint)> RandomState { get; }

    public void LoadFromPlayerPrefs() => loads.ForEach(static load => load());

    public void ReloadToPlayerPrefs() => LoadFromPlayerPrefs();

    public void SaveToPlayerPrefs()
    {
        saves.ForEach(static save => save());
        Preferences.Game.Save();
    }

    /// <summary>Deletes the stored values. Values that are only held in memory stay.</summary>
    public void DeleteToPlayerPrefs()
    {
        keys.ForEach(Preferences.Game.Delete);
        Preferences.Game.Save();
        LoadFromPlayerPrefs();
    }

    /// <summary>
    /// Deletes the stored values if they come from the other mode. Values from review mode are of no use in the normal
    /// game, nor the reverse.
    /// </summary>
    public void KeepFor(bool isReview)
    {
        var mode = isReview ? 1 : 0;
        if (Preferences.Game.GetInt(ReviewKey) == mode)
            return;
        Preferences.Game.Set(ReviewKey, mode);
        DeleteToPlayerPrefs();
    }

    public void Dispose() => fields.ForEach(static field => field.Dispose());

    /// <summary>Drops all values. The next use reads the stored ones from the device.</summary>
    public static void Reset()
    {
        instance.Value?.Dispose();
        instance.Value = null;
    }

    ReactiveProperty<T> Held<T>(T initial)
    {
        var field = new ReactiveProperty<T>(initial);
        fields.Add(field);
        return field;
    }

    ReactiveProperty<T> Stored<T>(string name, T initial)
    {
        var field = Held(initial);
        var key = "ResumeSettings" + name;
        keys.Add(key);
        if (initial is string text)
        {
            loads.Add(() => field.Value = (T)(object)Preferences.Game.GetString(key, text));
            saves.Add(() => Preferences.Game.Set(key, (string)(object)field.Value!));
        }
        else
        {
            var number = Convert.ToInt32(initial, CultureInfo.InvariantCulture);
            loads.Add(() => field.Value = FromInt<T>(Preferences.Game.GetInt(key, number)));
            saves.Add(() => Preferences.Game.Set(key, Convert.ToInt32(field.Value, CultureInfo.InvariantCulture)));
        }
        return field;
    }

    /// <summary>A choice of the player, which is stored as soon as it is made.</summary>
    ReactiveProperty<int> StoredAtOnce(string name, int initial)
    {
        var field = Stored(name, initial);
        var key = keys[^1];
        field.Skip(1).Where(value => value != Preferences.Game.GetInt(key, initial)).Subscribe(value =>
        {
            Preferences.Game.Set(key, value);
            Preferences.Game.Save();
        });
        return field;
    }

    static T FromInt<T>(int number)
    {
        if (typeof(T).IsEnum)
            return (T)Enum.ToObject(typeof(T), number);
        return (T)(typeof(T) == typeof(bool) ? number == 1 : (object)number);
    }
}

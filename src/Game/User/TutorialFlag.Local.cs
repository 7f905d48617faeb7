namespace Nerith.Tutorial;

// What only this device remembers: hints that are shown once, and the amount that a guided step asks for.
public sealed partial class TutorialFlag
{
    public enum Local_Flag
    {
        NONE = -1, MISSION, FORMATION_TOP, FORMATION_PARTY, CARD_LIST, CARD_DETAIL, CARD_ENHANCE, IVREL_SCOPE, DUNGEON,
        WEAPON_CREATE, RANK_BATTLE, BEGINNER_COMP, SHOP, BATTLE_PASS, SEASON_EVENT, BATTLE_MISSION_COMP, HEROINE,
        HEROINE_ADVERTISE_ENTER, HEROINE_ADVERTISE_DIALOG, QUEEN_1_CLEAR, QUEEN_1_DIALOG, BATTLE_PASS_ADVERTISE,
        CHARACTER_RING, DRESS_ROOM, CHARACTER_STORY, HEROINE_CLOSE, WELCOME_BOARD, EVENT_MISSION, FIRST_REMATCH,
        SKIP_TICKET, NEW_HEROINE, NEW_RANK, NEW_RANK_DEFENCE, NEW_HEROINE_ENTER, NEW_BONUS_CHALLENGE,
        NEW_IVREL_SCOPE_FIRST, NEW_IVREL_SCOPE_SECOND, FORMATION_CHARA_CHANGED, FORMATION_SUPPORT_CHANGED,
        FORMATION_AUTO_CHANGED, FORMATION_TUTORIAL_END, QUEST_PORTAL_FIRST, FRIEND_SELECT, COMMUNICATE_OPEN,
        AUTO_SKIP_TUTORIAL, COMMUNICATE_LESSON_OPEN, COMMUNICATE_CASE1, WEAPON_STRENGTHEN, CARD_STRENGTHEN,
        ANNOUNCE_RANK_BATTLE, ANNOUNCE_TOWER, IVREL, TOWER_FIRST, LIMITED_QUEST_FIRST, LIMITED_MISSION_FIRST,
        HEROINE_PROFILE_FIRST, COMMUNICATE_LESSON_CHARGED, COMMUNICATE_LESSON_END, TARSK_GRELL_FIRST,
        LIMITED_RANK_FIRST, UNLOCK_HARD_QUEST, LIMIT_BREAK
    }

    public const string forceNumSelectKey = "forceNumSelectPlus";

    /// <summary>The value that the first flag stores if no id is given. The other flags count on from it.</summary>
    const int FirstStoredValue = 112;

    /// <summary>The keys on the device, in the order of the flags.</summary>
    static readonly string[] flag_names =
    [
        "mission", "formationTop", "formationParty", "cardList", "cardDetail", "cardEnhance", "ivrelScope", "dungeon",
        "weaponCreate", "rankBattle", "beginnerComplete", "shop", "battlePass", "seasonEvent", "battleMissonComplete",
        "heroine", "heroineAdvertise_enter", "heroineAdvertise_dialog", "queen1_clear", "queen1_dialog",
        "battlePass_advertise", "characterRing", "dressRoom", "characterStory", "heroine_close", "welcomeBoard",
        "event_mission", "firstRematch", "skipTicket", "newHeroine", "newRank", "newRankDefence", "newHeroineEnter",
        "newBonusChallenge", "newIvrelScopeFirst", "newIvrelScopeSecond", "formationCharaChanged",
        "formationSupportChanged", "formationAutoChanged", "formationTutorialEnd", "questPortalFirst", "friendSelect",
        "communicateOpen", "autoSkipTutorial", "communicateLessonOpen", "communicateCase1", "weaponStrengthen",
        "cardStrengthen", "announceRankBattle", "announceTower", "ivrel", "towerFirst", "limitedQuestFirst",
        "limitedMissionFirst", "heroineProfileFirst", "communicateLessonCharged", "communicateLessonEnd",
        "tarskGrellFirst", "limitedRankFirst", "UnlockHardQuest", "limitBreak"
    ];

    static GamePlayerPrefs Prefs => GamePlayerPrefs.Instance;

    public bool IsFlag(Local_Flag flag) => Prefs.HasKey(Key(flag));

    public void SaveFlag(Local_Flag flag) => SaveFlag(flag, FirstStoredValue + (int)flag);

    /// <summary>Remembers for which event, or the like, a hint was shown.</summary>
    public void SaveFlag(Local_Flag flag, int id) => Prefs.SetInt(Key(flag), id);

    public int GetFlagValue(Local_Flag flag) => Prefs.GetInt(Key(flag));

    /// <summary>Only tests call this.</summary>
    public void DeleteFlag(Local_Flag flag)
    {
        if (!IsFlag(flag))
            return;
        Prefs.DeleteKey(Key(flag));
        Prefs.Save();
    }

    public void DeleteAllLocalFlags()
    {
        foreach (var name in flag_names)
            Prefs.DeleteKey(ToDefinitionKey(name));
        Prefs.Save();
    }

    /// <summary>Has the next amount dialog lead the player to this number.</summary>
    public void SetForceNumSelectPlus(bool isEnabled, int num = 0) =>
        Prefs.SetInt(forceNumSelectKey, isEnabled ? num : 0);

    public bool IsForceNumSelectPlus() => GetForceNumSelectPlus() > 0;

    public int GetForceNumSelectPlus() => Prefs.GetInt(forceNumSelectKey);

    /// <summary>
    /// The key under which a flag is stored. Unlike the keys of settings, it is the same in review mode.
    /// </summary>
    public string ToDefinitionKey(string key) => key;

    string Key(Local_Flag flag) => ToDefinitionKey(flag_names.ElementAtOrDefault((int)flag)
        ?? throw new ArgumentOutOfRangeException(nameof(flag), flag, "This names no local flag."));
}

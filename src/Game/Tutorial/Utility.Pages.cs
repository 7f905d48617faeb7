using System.Runtime.CompilerServices;
using Pages = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialPage>;

namespace Nerith.Tutorial;

// The pages that explain a feature when it opens (IPU) and behind its help button (TIPS). Their texts stand in the
// table tutorial_pages.
public static partial class Utility
{
    public static Pages TUTORIAL_IPU_BATTLE_000 => PageSet();
    public static Pages TUTORIAL_IPU_BATTLE_001 => PageSet();
    public static Pages TUTORIAL_IPU_GACHA_000 => PageSet();
    public static Pages TUTORIAL_IPU_GACHA_002 => PageSet();
    public static Pages TUTORIAL_IPU_ORGANIZED_000 => PageSet();
    public static Pages TUTORIAL_IPU_ORGANIZED_002 => PageSet();
    public static Pages TUTORIAL_IPU_MISSION_000 => PageSet();
    public static Pages TUTORIAL_IPU_FRIEND_000 => PageSet();
    public static Pages TUTORIAL_IPU_FRIEND_001 => PageSet();
    public static Pages TUTORIAL_IPU_WEAPON2_000 => PageSet();
    public static Pages TUTORIAL_IPU_NOTE_000 => PageSet();
    public static Pages TUTORIAL_IPU_DATE_000 => PageSet();
    public static Pages TUTORIAL_IPU_PRESENT_000 => PageSet();
    public static Pages TUTORIAL_IPU_AUTO_000 => PageSet();
    public static Pages TUTORIAL_IPU_LESSON_000 => PageSet();
    public static Pages TUTORIAL_IPU_IVREL_000 => PageSet();
    public static Pages TUTORIAL_IPU_EVENTQUEST_000 => PageSet();
    public static Pages TUTORIAL_IPU_HARDQUEST_000 => PageSet();
    public static Pages TUTORIAL_IPU_TOWER_000 => PageSet();
    public static Pages TUTORIAL_IPU_RANK_000 => PageSet();
    public static Pages TUTORIAL_IPU_CARD_000 => PageSet();
    public static Pages TUTORIAL_IPU_CARD_001 => PageSet();
    public static Pages TUTORIAL_IPU_BATTLEPASS_001 => PageSet();
    public static Pages TUTORIAL_IPU_BATTLEPASS_000 => PageSet();
    public static Pages TUTORIAL_IPU_LIMITEVENT_000 => PageSet();
    public static Pages TUTORIAL_IPU_SCENARIO_000 => PageSet();
    public static Pages TUTORIAL_IPU_TARSK_000 => PageSet();
    public static Pages TUTORIAL_LIMITBREAK_000 => PageSet();
    public static Pages TUTORIAL_DATE_000 => PageSet();
    public static Pages TUTORIAL_TIPS_BATTLE_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_GACHA_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_BUILDUP_CHAR_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_BUILDUP_CARD_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_FORMATION_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_FRIEND_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_WEAPON_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_WEAPON_BUILD_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_DATE_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_QUEST_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_LESSON_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_IVREL_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_DUNGEON_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_HARD_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_TOWER_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_RANK_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_PASS_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_LIMITED_QUEST_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_TARSK_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_SCENARIO_TOP => PageSet();
    public static Pages TUTORIAL_TIPS_AC_TOP => PageSet();
    public static Pages TUTORIAL_DATE_001 => PageSet();

    /// <summary>The rules of the event of ranked matches, which takes no tickets and has rewards of its own.</summary>
    internal static Pages MatchEvent => PageSet("MATCH_EVENT");

    static ILookup<string, string[]> PageRows =>
        field ??= TableText.Sections("tutorial_pages").ToLookup(static row => row.Section, static row => row.Words);

    /// <summary>
    /// The pages are made at each call: some texts come from the master data, which is loaded later and may change.
    /// </summary>
    static Pages PageSet([CallerMemberName] string name = "") =>
    [
        .. from words in PageRows[name].SelectMany(static row => row is ["as", .. var keys] ? keys.Select(PageRow) : [row])
           select new TutorialPage(PageText(words[2]), PageText(words[3]), int.Parse(words[1]))
    ];

    static string[] PageRow(string key) => PageRows.SelectMany(static set => set).First(row => row[0] == key);

    static string PageText(string word) =>
        word is ['@', .. var message] ? MessageUtility.GetMessage(message) : word.Replace('|', '\n');
}

using Nerith.General;
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

/// <summary>
/// Reads the templates to which an open screen leads, beside the game: a tap then only copies them. They go with all that is
/// unused when the scene changes.
/// </summary>
static class NextScreens
{
    /// <summary>Where the player mostly goes on to, the likeliest first.</summary>
    static readonly Dictionary<string, string[]> ways = new()
    {
        [VIEW_HOME_TOP] =
        [
            VIEW_MISSION_TOP, VIEW_PRESENTBOX_TOP, VIEW_NOTICE_TOP, VIEW_BATTLEPASS_TOP, VIEW_LIMITED_MISSION_TOP,
            VIEW_HOME_LAYOUT_TOP, VIEW_ITEM_LIST, VIEW_USER_PROFILE, VIEW_FRIEND_TOP, VIEW_GAME_SETTING, VIEW_SHOP
        ],
        [VIEW_STRENGTHEN_PORTAL] =
        [
            VIEW_STRENGTHEN_UNIT_LIST, VIEW_STRENGTHEN_CHARA_SELECT, VIEW_STRENGTHEN_CARD_SELECT, VIEW_STRENGTHEN_WEAPON_SELECT,
            VIEW_WEAPON_CREATE
        ],
        [VIEW_STRENGTHEN_UNIT_LIST] =
            [VIEW_STRENGTHEN_CHARA, VIEW_STRENGTHEN_CARD, VIEW_STRENGTHEN_WEAPON, VIEW_FORMATION_SORT_MULTI],
        [VIEW_STRENGTHEN_CHARA] =
        [
            VIEW_STRENGTHEN_CHARA_CONFIRM, VIEW_STRENGTHEN_CHARA_RESULT, VIEW_STRENGTHEN_LIMITBREAK_CONFIRM,
            VIEW_STRENGTHEN_LIMITBREAK_RESULT
        ],
        [VIEW_STRENGTHEN_CARD] = [VIEW_STRENGTHEN_CARD_CONFIRM, VIEW_STRENGTHEN_CARD_RESULT, VIEW_STRENGTHEN_ABILITY_CONFIRM],
        [VIEW_STRENGTHEN_WEAPON] = [VIEW_STRENGTHEN_WEAPON_CONFIRM, VIEW_STRENGTHEN_WEAPON_RESULT],
        [VIEW_FORMATION_TOP] = [VIEW_FORMATION_EDIT_UNIT, VIEW_SIMPLE_AUTO_FORMATION, VIEW_AUTO_FORMATION],
        [VIEW_FORMATION_EDIT_UNIT] =
        [
            VIEW_FORMATION_CHARACTER_CHANGE, VIEW_FORMATION_SUPPORT_CHANGE, VIEW_FORMATION_WEAPON_CHANGE,
            VIEW_FORMATION_DETAIL_CHARACTER
        ],
        [VIEW_QUEST_PORTAL] = [VIEW_QUEST_SELECT, VIEW_DUNGEON_PORTAL, VIEW_TOWER_FLOOR_SELECT, VIEW_QUEST_MEMORY],
        [VIEW_QUEST_SELECT] = [VIEW_QUEST_INFO, VIEW_QUEST_ENEMY, VIEW_FRIEND_ASSIST_SELECT],
        [VIEW_DUNGEON_PORTAL] = [VIEW_DUNGEON_QUEST_SELECT, VIEW_QUEST_INFO, VIEW_QUEST_ENEMY],
        [VIEW_HEROINE_TOP] = [VIEW_HEROINE_PROFILE, VIEW_HEROINEs_SCENARIO, VIEW_HEROINEs_VOICE, VIEW_USER_TRAINING],
        [VIEW_SHOP] = [VIEW_PURCHASE, VIEW_SHOP_EXCHANGE],
        [VIEW_GACHA_TOP] = [VIEW_GACHA_PROVISION_RATE, VIEW_GACHA_GEM_COST, VIEW_GACHA_SKILL_MOVIE, VIEW_GACHA_EXCHANGE_LIST]
    };

    /// <summary>
    /// Every section has something to tell a player who comes for the first time. The guide takes 30 MB, so she is not read before the
    /// player goes where she speaks first.
    /// </summary>
    static readonly Dictionary<string, string> lessons = new()
    {
        [VIEW_HOME_TOP] = Dialog.PATH_DIALOG_TUTORIAL_COMIC,
        [VIEW_STRENGTHEN_PORTAL] = Dialog.PATH_DIALOG_TUTORIAL_GUIDE_CHARA
    };

    static Task reading = Task.CompletedTask;

    /// <param name="screen">The name of the open one's template.</param>
    public static void Read(string screen)
    {
        if (!ways.TryGetValue(screen, out var next))
            return;
        var paths = next.Select(static name => VIEW_NEW + name).ToList();
        if (lessons.TryGetValue(screen, out var lesson))
            paths.Add(lesson);
        // A loading screen ends with giving back all that is unused, and that would be these.
        GameFrames.Every.Where(static _ => !Loading.IsShown).Take(1).Subscribe(_ => Read(paths));
    }

    /// <summary>One after the other: the game itself may want a template in between, and waits for the one that is being read.</summary>
    static void Read(List<string> paths) =>
        reading = reading.ContinueWith(_ => paths.ForEach(static path => Guard.Run(ReadOne, path)), TaskScheduler.Default);

    static void ReadOne(string path) => Assets.Load<Scenode>(path);
}

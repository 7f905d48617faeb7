/*
 * Answers whether a tutorial step is done, or due right now, from two stores: a bit mask on the
 * local user, and hints remembered on this device. IsFlag has an overload for each kind of flag;
 * the one for CustomFlag stores nothing and works its answer out from the others on each call. Set
 * asks the server for a bit and runs as a routine, so its outcome is known only once the routine
 * has been driven to its end.
 */
using static Nerith.General.TutorialDefine;
using static Nerith.General.TutorialDefine.eTutorialIds;

namespace Nerith.Tutorial;

/// <summary>
/// Whether the moment has come to teach or unlock something, by the steps that the server has seen the player take.
/// </summary>
public sealed partial class TutorialFlag
{
    /// <summary>
    /// These name conditions that are worked out on demand, so they have no bit in the server's
    /// mask. A value without an arm in IsFlag reads as false.
    /// </summary>
    public enum CustomFlag
    {
        Forced_FirstQuest, Forced_FirstBattle, Forced_Gacha, Forced_Strengthen, Forced_Formation, Forced_End,
        Forced_AssetBundleDownload, NonForced_SelectAssist, NonForced_FollowAssist, NonForced_WeaponCreate,
        NonForced_WeaponStrengthen, NonForced_Ivrel, NonForced_DateStart, NonForced_DateEnd, NonForced_SkipTicket,
        NonForced_LessonCharaSet, NonForced_LessonItemSet, NonForced_LessonEnd, NonForced_DailyQuest,
        NonForced_HardQuest, NonForced_RankMatch, NonForced_Tower, NonForced_BonusChallenge, NonForced_CardStrengthen,
        NonForced_LimitBreak, NonForced_SeasonPass, NoticeUnlock_EventQuest, NoticeUnlock_SkipAndAuto,
        Condition_QuestPortal, Condition_BattleTutorial, Lock_Weapon, Lock_HardQuest
    }

    /// <summary>
    /// The shared instance has no fields that differ by player: the mask is read from LocalUser and
    /// the hints from the device's preferences.
    /// </summary>
    public static TutorialFlag Instance { get; } = new();

    /// <summary>
    /// Reads the current mask on each call, so two calls can differ if the user's record changes in
    /// between.
    /// </summary>
    public bool IsFlag(eTutorialIds flag) => (LocalUser.Instance.TutorialFlags.CurrentValue & BitOf(flag)) != 0;

    public bool IsNotFlag(eTutorialIds flag) => !IsFlag(flag);

    /// <summary>
    /// The cast keeps the number, so Flag012_PvP_Rank2 tests the bit of the step numbered 12.
    /// </summary>
    public bool IsFlag(Flag flag) => IsFlag((eTutorialIds)flag);

    public bool IsNotFlag(Flag flag) => !IsFlag(flag);

    /// <summary>
    /// Most arms ask whether one step is done and the next is not, so they turn true and later
    /// false again. With only FIRST_SCENARIO_CLEAR_1 set, Forced_FirstBattle holds; once
    /// FIRST_BATTLE_CLEAR_2 is set too, it ends and Forced_Gacha begins. Forced_End instead stays
    /// true while FORMATION_5 is set. Several can hold at once: DateStart and DateEnd both wait for
    /// COMMUNICATION_13 alone. NonForced_LimitBreak looks at the device, not at the mask.
    /// </summary>
    public bool IsFlag(CustomFlag flag) => flag switch
    {
        CustomFlag.Forced_FirstQuest => IsNotFlag(FIRST_SCENARIO_CLEAR_1),
        CustomFlag.Forced_FirstBattle => IsDue(FIRST_BATTLE_CLEAR_2, after: FIRST_SCENARIO_CLEAR_1),
        CustomFlag.Forced_Gacha => IsDue(GACHA_DRAW_3, after: FIRST_BATTLE_CLEAR_2),
        CustomFlag.Forced_Strengthen => IsDue(CHARACTER_GROWTH_4, after: GACHA_DRAW_3),
        CustomFlag.Forced_Formation => IsDue(FORMATION_5, after: CHARACTER_GROWTH_4),
        CustomFlag.Forced_End => IsFlag(FORMATION_5),
        CustomFlag.Forced_AssetBundleDownload => IsDue(ASSETBUNDLE_DOWNLOADED_8, after: HOME_7),
        CustomFlag.NonForced_SelectAssist => IsDue(FRIEND_ASSIST_12, after: HOME_7),
        CustomFlag.NonForced_FollowAssist => IsDue(FRIEND_FOLLOW_11, after: FRIEND_ASSIST_12),
        CustomFlag.NonForced_WeaponCreate => IsDue(WEAPON_GROW_PREPARATION_25, after: WEAPON_CREATE_24),
        CustomFlag.NonForced_WeaponStrengthen => IsDue(WEAPON_GROW_26, after: WEAPON_GROW_PREPARATION_25),
        CustomFlag.NonForced_Ivrel => IsDue(IVREL_MASS_RELEASE_21, after: IVREL_15),
        CustomFlag.NonForced_DateStart => IsDue(DATE_SELECT_SPOT_19, after: COMMUNICATION_13),
        CustomFlag.NonForced_DateEnd => IsDue(DATE_PRESENT_20, after: COMMUNICATION_13),
        CustomFlag.NonForced_LessonCharaSet => IsDue(LESSON_SET_CHARACTER_17, after: LESSON_PREPARATION_14),
        CustomFlag.NonForced_LessonItemSet => IsDue(LESSON_CHARGE_18, after: LESSON_PREPARATION_14),
        CustomFlag.NonForced_LessonEnd => IsFlag(LESSON_SET_CHARACTER_17) && IsDue(LESSON_37, after: LESSON_CHARGE_18),
        CustomFlag.NonForced_DailyQuest => IsDue(DUNGEON_QUEST_PREPARATION_28, after: DUNGEON_QUEST_PREPARATION_10),
        CustomFlag.NonForced_HardQuest => IsDue(HARDQUEST_30, after: HARDQUEST_PREPARATION_29),
        CustomFlag.NonForced_RankMatch => IsDue(RANKMATCH_33, after: RANKMATCH_PREPARATION_32),
        CustomFlag.NonForced_Tower => IsDue(TOWER_31, after: TOWER_PREPARATION_16),
        CustomFlag.NonForced_BonusChallenge => IsNotFlag(BOUNTY_CHALLENGE_35),
        CustomFlag.NonForced_CardStrengthen => IsNotFlag(CARD_GROWTH_34),
        CustomFlag.NonForced_LimitBreak => !IsFlag(Local_Flag.LIMIT_BREAK),
        CustomFlag.NonForced_SeasonPass => IsDue(SEASONPASS_36, after: SEASONPASS_TIER1_22),
        CustomFlag.NoticeUnlock_SkipAndAuto => IsFlag(COMMUNICATION_13) && IsDue(AUTO_AROUND_27, after: DATE_PRESENT_20),
        CustomFlag.Condition_QuestPortal =>
            IsFlag(CustomFlag.Forced_FirstQuest) || IsFlag(CustomFlag.NoticeUnlock_SkipAndAuto),
        CustomFlag.Condition_BattleTutorial =>
            IsFlag(CustomFlag.Forced_FirstBattle) || IsFlag(CustomFlag.NonForced_SelectAssist),
        CustomFlag.Lock_Weapon => IsNotFlag(WEAPON_CREATE_24),
        CustomFlag.Lock_HardQuest => IsNotFlag(HARDQUEST_PREPARATION_29),
        _ => false
    };

    /// <summary>
    /// Has the server set a bit, and waits for its answer. A refusal ends the routine with that error.
    /// </summary>
    public IEnumerator<Wait> Set(Flag flag)
    {
        // Carries the error out of the stream's handler, so that it can be thrown from the routine
        // itself after the wait.
        Exception? failure = null;
        // Take(1) completes the stream at the first answer, so the wait does not depend on the
        // source completing by itself.
        yield return Wait.For(LocalUser.Instance.SetTutorialFlag((int)flag).Take(1).Catch((Exception error) =>
        {
            failure = error;
            // An empty stream completes without a value, which turns the refusal into a normal end
            // and lets the check below run.
            return Observable.Empty<Unit>();
        }));
        if (failure is not null)
            throw failure;
    }

    /// <summary>Tells the developer which of the first steps are done. Nothing calls it.</summary>
    [System.Diagnostics.Conditional("DEBUG")]
    public void ShowCurrentFlags() => Log.Info("Current Flags :" + string.Concat(
        from step in Enum.GetValues<eTutorialIds>()
            where step <= FRIEND_FOLLOW_11 && IsFlag(step) select $" {(int)step}"));

    /// <summary>
    /// True only between two steps: false before the earlier one is done, and false again once the
    /// step itself is done.
    /// </summary>
    bool IsDue(eTutorialIds step, eTutorialIds after) => IsFlag(after) && IsNotFlag(step);
}

/// <summary>Older names for some bits of the server's mask.</summary>
public enum Flag
{
    /// <summary>
    /// The members count on from 12, so Flag019_Purchased_EventShop is 19 and NumFlags is 20, one
    /// past the last bit and not the number of names. Inserting a member in the middle would shift
    /// the later ones onto other bits, both in IsFlag and in what Set sends.
    /// </summary>
    Flag012_PvP_Rank2 = 12, Flag013_F009_Dialog, Flag014_F010_Dialog, Flag015_F011_Dialog, Flag016_F012_Dialog,
    Flag017_Battle_Dialog, Flag018_Buy_EventShop, Flag019_Purchased_EventShop, NumFlags
}

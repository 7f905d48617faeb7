/*
 * Answers questions about finished lessons from the mask in LocalUser, read anew on each call, so
 * nothing is cached here.
 */
namespace Nerith.Tutorial;

/// <summary>How far the player has come in her lessons.</summary>
public sealed class TutorialFlag
{
    public enum CustomFlag { Forced_FirstQuest, Forced_FirstBattle }

    public static TutorialFlag Instance { get; } = new();

    /// <summary>
    /// The shift binds tighter than &amp;: mask 6 has bits 1 and 2 set, so FIRST_BATTLE_CLEAR_2 is
    /// true and GACHA_DRAW_3 false.
    /// </summary>
    public bool IsFlag(TutorialDefine.eTutorialIds flag) => (LocalUser.Instance.TutorialFlags.CurrentValue >> (int)flag & 1) != 0;

    /// <summary>
    /// True while a lesson is still due: mask 0 forces the quest, 2 the battle, 6 neither.
    /// </summary>
    public bool IsFlag(CustomFlag flag) => flag == CustomFlag.Forced_FirstQuest
        ? !IsFlag(TutorialDefine.eTutorialIds.FIRST_SCENARIO_CLEAR_1)
        : IsFlag(TutorialDefine.eTutorialIds.FIRST_SCENARIO_CLEAR_1) && !IsFlag(TutorialDefine.eTutorialIds.FIRST_BATTLE_CLEAR_2);
}

public static class TutorialDefine
{
    /// <summary>The lessons that the server remembers, each a bit of the player's mask.</summary>
    public enum eTutorialIds
    {
        FIRST_SCENARIO_CLEAR_1 = 1, FIRST_BATTLE_CLEAR_2, GACHA_DRAW_3, CHARACTER_GROWTH_4, FORMATION_5, COUNTING_FORMATION_6, HOME_7,
        ASSETBUNDLE_DOWNLOADED_8, TUTORIAL_9
    }
}

public static partial class Utility
{
    /// <summary>
    /// Either suffices: the HOME_7 bit, or the local key's mere presence.
    /// </summary>
    public static bool IsFinishForceTutorial() => TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.HOME_7)
        || GamePlayerPrefs.Instance.HasKey(GamePlayerPrefs.ePlayerPrefsType.FinishTutorial);
}

using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.Home;

// How the home leads a player to the next tutorial.
public sealed partial class HomeManager
{
    /// <summary>Tutorials in other sections, to which the player is pointed once.</summary>
    static readonly Suggestion[] suggestions =
    [
        new(CustomFlag.NonForced_WeaponCreate, Section.GrowUp), new(CustomFlag.NonForced_WeaponStrengthen, Section.GrowUp),
        new(CustomFlag.NonForced_DateEnd, Section.Heroine)
    ];

    /// <summary>Begins the first tutorial that is due, and does not wait for its end.</summary>
    /// <param name="isShowDelay">Whether the player has not finished the forced tutorials yet.</param>
    static IEnumerator<Wait> ShowTutorial(bool isShowDelay)
    {
        if (IsDue(CustomFlag.Forced_FirstQuest) || IsDue(CustomFlag.Forced_FirstBattle))
            PointAt(Section.Quest);
        else if (IsDue(CustomFlag.Forced_Gacha))
            TeachGacha();
        else if (IsDue(CustomFlag.Forced_Strengthen))
            PointAt(Section.GrowUp);
        else if (IsDue(CustomFlag.Forced_Formation) || IsDue(CustomFlag.Forced_End) && FormationTutorial.IsRunning)
            PointAt(Section.Formation);
        else if (IsDue(CustomFlag.Forced_End) && isShowDelay)
            yield return Wait.For(EndFirstTutorials());
        else if (IsDue(CustomFlag.Forced_AssetBundleDownload))
            TeachMissions();
        else if (suggestions.FirstOrDefault(static suggestion => suggestion.IsDue) is { } suggestion)
            suggestion.PointAtSection();
        else if (IsDue(CustomFlag.NoticeUnlock_SkipAndAuto))
            TeachSkipAndAuto();
    }

    static bool IsDue(CustomFlag tutorial) => TutorialFlag.Instance.IsFlag(tutorial);

    static void PointAt(Section section) => Header.Instance.EmphasisGrandMenu(section, null);

    static void TeachGacha() => TutorialGuideCharaDialogs(TUTORIAL_GCSET_003_0, static () =>
        TutorialDialogs(TUTORIAL_IPU_GACHA_000, static () =>
            TutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_003_1, static () => PointAt(Section.Gacha))));

    static IEnumerator<Wait> EndFirstTutorials()
    {
        Header.Instance.EmphasisGuardActive(isTouchActive: true, isBgActive: false);
        Header.Instance.EmphasisTouchGuard(true);
        yield return Wait.For(UIManager.Instance.WaitHomeTopOpen());
        TutorialGuideCharaDialogs(TUTORIAL_GCSET_006_0, static () => Instance.Run(ShowMissionButtonTutorial()));
    }

    /// <summary>Downloads the rest of the game. Missions are explained after that.</summary>
    static IEnumerator<Wait> ShowMissionButtonTutorial()
    {
        yield return Wait.For(LocalUser.Instance.SetTutorialFlag((int)eTutorialIds.HOME_7));
        Header.Instance.EmphasisGuardActive(isTouchActive: false, isBgActive: false);
        DownloadSceneDatas().Enter();
    }

    static void TeachMissions() => TutorialGuideCharaDialogs(TUTORIAL_GCSET_006_1, static () =>
        TutorialDialogs(TUTORIAL_IPU_MISSION_000, static () =>
        {
            const int step = (int)eTutorialIds.ASSETBUNDLE_DOWNLOADED_8;
            Loading.Instance.Show(LoadingType.Connecting);
            LocalUser.Instance.SetTutorialFlag(step).Subscribe(static _ => ZephrinMeasurement.TrackEvent_TutorialComplete(step),
                static _ => Loading.Instance.Hide(LoadingType.Connecting));
        }));

    static void TeachSkipAndAuto() => TutorialGuideCharaDialogs(TUTORIAL_GCSET_010_0, static () =>
        TutorialDialogs(TUTORIAL_IPU_AUTO_000, static () =>
            LocalUser.Instance.SetTutorialFlag((int)eTutorialIds.AUTO_AROUND_27, null)));
}

using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using static Nerith.General.TutorialDefine.eTutorialIds;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;
using Lines = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialGuideCharaDialogPresenter.Context>;
using Pages = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialPage>;

namespace Nerith.UI;

// What is shown on each visit to the map: rewards, opened quests, an offer, and the tutorial for a new feature.
public sealed partial class QuestSelectView
{
    const float GuidePause = 0.2f;

    /// <summary>Tutorials in other sections. The map suggests each of them once.</summary>
    static readonly (CustomFlag Lesson, Section Section, Func<Lines> Lines)[] errands =
    [
        (CustomFlag.NonForced_WeaponCreate, Section.GrowUp, static () => TUTORIAL_GCSET_015_0),
        (CustomFlag.NonForced_DateEnd, Section.Heroine, static () => TUTORIAL_GCSET_009_0),
        (CustomFlag.NonForced_LessonCharaSet, Section.Heroine, static () => TUTORIAL_GCSET_011_0),
        (CustomFlag.NonForced_Ivrel, Section.Heroine, static () => TUTORIAL_GCSET_012_0)
    ];

    Routine? arrival;

    /// <param name="leftAt">The position at the last visit. It is kept if new quests have opened, so that the map can scroll
    /// to them.</param>
    /// <param name="keptAt">A position that is used in any case, in place of the next quest.</param>
    IEnumerator<Wait> DelayUIOperate(bool isComplete, float? leftAt, float? keptAt)
    {
        // The strip has its width only after the layout.
        yield return Wait.Frame;
        strip.Show(isComplete);
        if (keptAt is { } kept)
            strip.ScrollPos = kept;
        else if (leftAt is { } left && strip.IsNewQuestOpen)
            strip.ScrollPos = left;
        else
            AdjustHorizontal(isComplete);
        yield return Wait.For(strip.Arrive(this));
        yield return Wait.For(OpenSpecialOffer());
        yield return Wait.For(ShowTutorial());
    }

    void AdjustHorizontal(bool isComplete)
    {
        strip.ScrollPos = 0;
        if (isComplete)
            strip.ScrollToEnd();
        else if (Map.NextOf(Chapter) is { } next)
            strip.ScrollTo(next.Id);
    }

    static IEnumerator<Wait> OpenSpecialOffer()
    {
        if (LocalUser.Instance.GetOfferLimitAtList().Count == 0)
            yield break;
        LocalUser.Instance.CleartOfferLimitAtList();
        yield return Wait.For(General.Dialog.Instance.AddConfirmDialog("あなただけの特別オファー！",
            "お得パックに特別な商品が追加されました！\n1日限りのお得な商品となっていますので\nぜひご覧ください！"));
    }

    IEnumerator<Wait> ShowTutorial()
    {
        if (DueLesson() is not { } lesson)
            yield break;
        yield return Wait.For(Pointing.Guard(Wait.Seconds(GuidePause)));
        // The player may have opened a quest just before, or come back to one.
        yield return Wait.Until(() => MainCanvas.Instance.CurrentView == this);
        yield return Wait.For(lesson);
    }

    IEnumerator<Wait>? DueLesson()
    {
        if (TutorialFlag.Instance.IsNotFlag(HOME_7))
            return IsDue(CustomFlag.Forced_FirstQuest) && strip.Find(Map.NextOf(Chapter)?.Id ?? 0) is { } first
                ? Pointing.PointAt(first.Button)
                : null;
        var errand = errands.FirstOrDefault(static errand => IsDue(errand.Lesson));
        if (errand.Lines is not null && !Preferences.Game.Has(SuggestedKey(errand.Lesson)))
            return Suggest(errand.Lesson, errand.Section, errand.Lines());
        if (IsDue(CustomFlag.NonForced_DailyQuest))
            return Explain(TUTORIAL_GCSET_007_0, TUTORIAL_IPU_EVENTQUEST_000, DUNGEON_QUEST_PREPARATION_28);
        if (IsDue(CustomFlag.NonForced_HardQuest))
            return Explain(TUTORIAL_GCSET_031_0, TUTORIAL_IPU_HARDQUEST_000, HARDQUEST_30);
        if (IsDue(CustomFlag.NonForced_Tower))
            return Explain(TUTORIAL_GCSET_029_0, TUTORIAL_IPU_TOWER_000, TOWER_31);
        return IsDue(CustomFlag.NonForced_RankMatch)
            ? Explain(TUTORIAL_GCSET_027_0, TUTORIAL_IPU_RANK_000, RANKMATCH_33)
            : null;
    }

    static bool IsDue(CustomFlag lesson) => TutorialFlag.Instance.IsFlag(lesson);

    static string SuggestedKey(CustomFlag lesson) => $"Suggested{lesson}";

    static IEnumerator<Wait> Suggest(CustomFlag lesson, Section section, Lines lines)
    {
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(lines));
        GamePlayerPrefs.Instance.SetInt(SuggestedKey(lesson), 1);
        Header.Instance.EmphasisGrandMenu(section, null, mayLeave: true);
    }

    static IEnumerator<Wait> Explain(Lines lines, Pages pages, eTutorialIds step)
    {
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogs(lines));
        yield return Wait.For(General.Dialog.Instance.AddTutorialDialogs(pages));
        LocalUser.Instance.SetTutorialFlag((int)step, null);
    }
}

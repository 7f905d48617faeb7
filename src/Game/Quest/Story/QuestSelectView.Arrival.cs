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

    /// <summary>Tutorials in other sections, each with the guide's words.</summary>
    static readonly (Suggestion Suggestion, Func<Lines> Lines)[] errands =
    [
        (new(CustomFlag.NonForced_WeaponCreate, Section.GrowUp), static () => TUTORIAL_GCSET_015_0),
        (new(CustomFlag.NonForced_DateEnd, Section.Heroine), static () => TUTORIAL_GCSET_009_0),
        (new(CustomFlag.NonForced_LessonCharaSet, Section.Heroine), static () => TUTORIAL_GCSET_011_0),
        (new(CustomFlag.NonForced_Ivrel, Section.Heroine), static () => TUTORIAL_GCSET_012_0)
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

    /// <summary>Waits for a later visit while the story goes on: between a boss and what follows, nothing is advertised.</summary>
    IEnumerator<Wait> OpenSpecialOffer()
    {
        if (LocalUser.Instance.GetOfferLimitAtList().Count == 0 || Map.NextOf(Chapter) is { BattleId: 0 })
            yield break;
        LocalUser.Instance.CleartOfferLimitAtList();
        yield return General.Dialog.WaitForNotice("あなただけの特別オファー！",
            "お得パックに特別な商品が追加されました！\n1日限りのお得な商品となっていますので\nぜひご覧ください！");
    }

    IEnumerator<Wait> ShowTutorial()
    {
        if (DueTutorial() is not { } tutorial)
            yield break;
        yield return Wait.For(Pointing.Guard(Wait.Seconds(GuidePause)));
        // The player may have opened a quest just before, or come back to one.
        yield return Wait.Until(() => MainCanvas.Instance.CurrentView == this);
        yield return Wait.For(tutorial);
    }

    IEnumerator<Wait>? DueTutorial()
    {
        if (TutorialFlag.Instance.IsNotFlag(HOME_7))
            return IsDue(CustomFlag.Forced_FirstQuest) && strip.Find(Map.NextOf(Chapter)?.Id ?? 0) is { } first
                ? Pointing.PointAt(first.Button)
                : null;
        if (errands.FirstOrDefault(static errand => errand.Suggestion.IsDue) is { Lines: not null } errand)
            return Suggest(errand.Suggestion, errand.Lines());
        if (IsDue(CustomFlag.NonForced_DailyQuest))
            return Explain(TUTORIAL_GCSET_007_0, TUTORIAL_IPU_EVENTQUEST_000, DUNGEON_QUEST_PREPARATION_28);
        if (IsDue(CustomFlag.NonForced_HardQuest) && HasChapterEnded(HARDQUEST_PREPARATION_29))
            return Explain(TUTORIAL_GCSET_031_0, TUTORIAL_IPU_HARDQUEST_000, HARDQUEST_30);
        if (IsDue(CustomFlag.NonForced_Tower))
            return Explain(TUTORIAL_GCSET_029_0, TUTORIAL_IPU_TOWER_000, TOWER_31);
        return IsDue(CustomFlag.NonForced_RankMatch) && HasChapterEnded(RANKMATCH_PREPARATION_32)
            ? Explain(TUTORIAL_GCSET_027_0, TUTORIAL_IPU_RANK_000, RANKMATCH_33)
            : null;
    }

    static bool IsDue(CustomFlag tutorial) => TutorialFlag.Instance.IsFlag(tutorial);

    /// <summary>
    /// Whether the chapter is over in which a quest has opened something. What opens right before a chapter's end is explained
    /// after it, so as not to interrupt its climax.
    /// </summary>
    bool HasChapterEnded(eTutorialIds step) =>
        MasterData.GetMMainStoryQuest(StoryUnlocks.Quests[step]) is not { } quest
            || normal.IsComplete(quest.MainStoryChapterId.ToInt(0));

    static IEnumerator<Wait> Suggest(Suggestion suggestion, Lines lines)
    {
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(lines));
        suggestion.PointAtSection();
    }

    static IEnumerator<Wait> Explain(Lines lines, Pages pages, eTutorialIds step)
    {
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogs(lines));
        yield return Wait.For(General.Dialog.Instance.AddTutorialDialogs(pages));
        LocalUser.Instance.SetTutorialFlag((int)step, null);
    }
}

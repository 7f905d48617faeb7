using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>The heroine's name and level, the buttons around her, and what she says.</summary>
public sealed class HeroineTopView : UIView
{
    const float BalloonSeconds = 3;
    const int HighestLevel = 99, MostTickets = 9999;

    /// <summary>The tutorials that begin here, in the order in which the story opens them.</summary>
    static readonly Suggestion[] tutorials =
    [
        new(CustomFlag.NonForced_DateEnd, Section.Heroine), new(CustomFlag.NonForced_LessonCharaSet, Section.Heroine),
        new(CustomFlag.NonForced_Ivrel, Section.Heroine)
    ];

    [Authored] readonly TextEx heroineName = null!, heroineLv = null!, text = null!, speaker = null!;
    [Authored] readonly CanvasGroup balloon = null!;
    [Authored] readonly ButtonEx dateButton = null!, lessonButton = null!, ivrelButton = null!;
    [Authored] readonly Scenode outingMark = null!;
    [Authored] readonly CommunicateBadge dateBadge = null!, scenarioBadge = null!;
    [Authored] readonly CommunicateBadge trainingRewardBadge = null!, trainingNoChargeBadge = null!;

    Routine? nowText;
    long latestRemaindTime = -1;

    public void SetHeroineName(int heroineId) => heroineName.Value = speaker.Value = HeroineUtility.GetPersonalName(heroineId);

    public void SetHeroineLV(int level) => heroineLv.SetText(Math.Clamp(level, 0, HighestLevel));

    public void SetScenarioBadge(string news) => scenarioBadge.Say(news);

    public void SetOutingMark(bool isUnderWay) => outingMark.ActiveSelf = isUnderWay;

    public void SetTrainingBadge(bool isRewarded, bool isEmpty)
    {
        trainingRewardBadge.SetActive(isRewarded);
        trainingNoChargeBadge.SetActive(isEmpty);
    }

    /// <summary>The charge that the lessons have left, in seconds.</summary>
    public void SetRemainedTime(long seconds)
    {
        if (seconds == latestRemaindTime)
            return;
        latestRemaindTime = seconds;
        trainingNoChargeBadge.SetGlyphset(Training.Utility.RemainTimeFormat(seconds));
    }

    public void SetDatingTicket(int count)
    {
        dateBadge.SetActive(true);
        dateBadge.SetGlyphset($"{Math.Min(count, MostTickets)}");
    }

    /// <summary>Shows a line for a while, in place of the one before. Does nothing while another screen is in front.</summary>
    public void SetText(string line)
    {
        if (!IsActive)
            return;
        StopBaloon();
        text.Value = line;
        balloon.Node.ActiveSelf = true;
        nowText = Run(HideLater());
    }

    public void StopBaloon()
    {
        nowText?.Stop();
        balloon.Node.ActiveSelf = false;
    }

    public override void OnAwake()
    {
        MainCanvas.Instance.IsTouchGuard(false);
        SetLock();
        Run(ShowTutorial());
    }

    public override void ReturnUpdate() => SetLock();

    protected override void OnDisable() => StopBaloon();

    /// <summary>
    /// Greys out the buttons that the tutorial has not reached. They can be tapped, and then tell what unlocks them.
    /// </summary>
    void SetLock()
    {
        Lock(dateButton, eTutorialIds.COMMUNICATION_13);
        Lock(lessonButton, eTutorialIds.LESSON_PREPARATION_14);
        Lock(ivrelButton, eTutorialIds.IVREL_15);

        static void Lock(ButtonEx button, eTutorialIds step)
        {
            if (TutorialFlag.Instance.IsNotFlag(step))
                button.SetDisabledColor();
            else
                button.SetOriginalColor();
        }
    }

    IEnumerator<Wait> HideLater()
    {
        yield return Wait.Seconds(BalloonSeconds);
        balloon.Node.ActiveSelf = false;
    }

    /// <summary>Leads the player to what the tutorial has just unlocked: outings, lessons or the growth board.</summary>
    IEnumerator<Wait> ShowTutorial()
    {
        yield return Wait.Frame;
        yield return Wait.Until(() => !IsAnimation && !Loading.IsShown);
        var tutorial = DueTutorial();
        if (tutorial == CustomFlag.NonForced_DateEnd)
        {
            // Whoever comes back to the first outing has heard all this.
            if (!ADV.Unfinished.IsOuting)
            {
                yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_009_1));
                yield return Wait.For(ShowRing());
                yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_009_2));
            }
            yield return Wait.For(Pointing.PointAt(dateButton));
        }
        else if (tutorial == CustomFlag.NonForced_LessonCharaSet)
        {
            yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_011_1));
            yield return Wait.For(Pointing.PointAt(lessonButton));
        }
        else if (tutorial == CustomFlag.NonForced_Ivrel)
        {
            yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_012_1));
            yield return Wait.For(Pointing.PointAt(ivrelButton));
        }
    }

    /// <summary>
    /// The tutorial that the guide has announced last, so that the player isn't led to another one; else the first that waits.
    /// </summary>
    static CustomFlag? DueTutorial()
    {
        var waiting = tutorials.Where(static one => TutorialFlag.Instance.IsFlag(one.Tutorial)).ToList();
        return (waiting.FindLast(static one => one.WasMade) ?? waiting.FirstOrDefault())?.Tutorial;
    }

    /// <summary>Highlights the header's button for changing heroines, until the next touch.</summary>
    static IEnumerator<Wait> ShowRing()
    {
        const float lookSeconds = 1;
        if (Header.Instance.GetHeroineChannelObject().CreateTutorialClone() is not { } copy)
            yield break;
        Header.Instance.EmphasisButton(copy);
        copy.Get<TutorialEmphasisScenode>()?.SetHighLight(true);
        foreach (var button in copy.AllBelow<Button>(inactive: true))
            button.Interactable = false;
        yield return Wait.Seconds(lookSeconds);
        yield return Wait.Until(static () => Input.Primary.WentDown);
        Header.Instance.EmphasisButton(null);
    }
}

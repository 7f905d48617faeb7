/*
 * Shows the notebook's tabs and fills its pages. Set must run first and once: it stores the data,
 * picks which group of tabs is visible and opens the first page. SetHeroine then fills all pages
 * for one heroine, hidden ones included, so that ShowContents only has to switch visibility when
 * the tab changes. HeroineLevel, which ShowProfile sets, decides which ProfileEntry lines are
 * locked.
 */
using Nerith.Tutorial;
using static Nerith.Tutorial.Utility;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.UI;

/// <summary>The notebook's tabs and pages. It shows either those about the heroine or those of the stories.</summary>
public sealed class HeroineProfileView : UIView
{
    /// <summary>
    /// The first profile entry that is locked at first, the heroine level that unlocks it, and the levels from one such
    /// entry to the next.
    /// </summary>
    const int FirstLocked = 6, FirstLockedLevel = 3, LevelStep = 2;

    const string Unknown = " - ";

    [Authored] readonly TextEx caption = null!, contentsTitle = null!, heroineName = null!;
    [Authored] readonly TextEx heroineLvNum = null!, heroineExpNum = null!, scoreNum = null!;
    [Authored] readonly SliderEx heroineExpSlider = null!;
    [Authored] readonly HeroineIcon bucIcon = null!;

    /// <summary>One tab for each kind of contents, in the order of the enum.</summary>
    [Authored] readonly ToggleGroupEx tabs = null!;

    /// <summary>The entries of the profile in the order of <see cref="EntriesOf"/>.</summary>
    [Authored] readonly List<ProfileEntry> profileText = [];

    [Authored] readonly Scenode profilePage = null!;
    [Authored] readonly HeroineScenarioList heroineScenarioList = null!;
    [Authored] readonly HeroineProfileCharaList charaList = null!;
    [Authored] readonly HeroineProfileCardList cardList = null!;
    [Authored] readonly CharmList charmList = null!;
    [Authored] readonly MemorabiliaList memorabiliaList = null!;

    HeroineProfileData data = null!;

    public int HeroineLevel { get; private set; }

    public Contents CurrentContents { get; private set; }

    /// <summary>The month and day of a date such as 2000-04-07.</summary>
    public static string GetBirthdayText(string date) =>
        date.Length < 10 ? "" : $"{date[5..7].TrimStart('0')}月 {date[8..10].TrimStart('0')}日";

    public void Set(HeroineProfileData argument)
    {
        data = argument;
        var isMemory = HeroineProfileUtility.IsMemory(argument.OpenContentsType);
        caption.Value = isMemory ? Word.HEROINE_SCENARIO : Word.HEROINE_NOTE;
        // A tab's position among its siblings is cast to the enum, so the two orders must match.
        // Opening with CardScenario (3) leaves tabs 1 to 3 visible; opening with Voice (4) leaves
        // 0, 4, 5 and 6.
        foreach (var tab in tabs.Node.Children)
            tab.ActiveSelf = HeroineProfileUtility.IsMemory((Contents)tab.SiblingIndex) == isMemory;
        // The same list serves two tabs: among the stories it holds only limited characters, under
        // Voice all that are owned. It has to be set before SetHeroine builds the list.
        charaList.IsLimitedOnly = isMemory;
        heroineScenarioList.Init(returnAction: null);
        charmList.Set(argument.HeroineId, LocalUser.Instance.GetDatingListData());
        // Each call of Set would add another handler, so a view is set up just once.
        tabs.OnChange += tab => ShowContents((Contents)tab!.Node.SiblingIndex);
        tabs.Node.Children[(int)argument.OpenContentsType].Get<Toggle>()!.SetQuietly(true);
        // Called directly, so the first page does not depend on the toggle reporting a change.
        ShowContents(argument.OpenContentsType);
        if (isMemory && !TutorialFlag.Instance.IsFlag(TutorialFlag.Local_Flag.HEROINE_PROFILE_FIRST))
            Run(TeachStories());
    }

    /// <summary>
    /// Runs at the start and again for each heroine chosen on the ring. The open tab stays as it
    /// is.
    /// </summary>
    public void SetHeroine(int heroineId)
    {
        bucIcon.SetHeroine(heroineId);
        heroineName.Value = HeroineUtility.GetPersonalName(heroineId);
        ShowProfile(heroineId);
        memorabiliaList.UpdateList(heroineId);
        charmList.UpdateElement(heroineId);
        heroineScenarioList.UpdateList(heroineId);
        charaList.UpdateHeroine(heroineId);
        cardList.UpdateHeroine(heroineId);
    }

    /// <summary>Opens the stories of a character or card, as a tap on it does.</summary>
    public void OpenUnit(int id)
    {
        // Covers the default SelectId of -1. The tab decides which list the id belongs to, so Set
        // must have run; on tabs other than these two the id is ignored.
        if (id <= 0)
            return;
        if (CurrentContents == Contents.CharacterScenario)
            charaList.ClickElement(id);
        else if (CurrentContents == Contents.CardScenario)
            cardList.ClickElement(id);
    }

    /// <summary>
    /// The order is tied to FirstLocked: index 6, the first locked entry, is ThreeSize. An entry
    /// inserted before it would shift which ones are locked. Without a profile there are no texts
    /// at all, while a missing heroine only blanks the name.
    /// </summary>
    static string[] EntriesOf(MHeroine? heroine, MCharacterProfile? profile) => profile is null ? [] :
    [
        heroine?.Name ?? "", GetBirthdayText(profile.Birthday), profile.Birthplace, $"{profile.Age}歳", $"{profile.Bloodtype}型",
        $"{profile.Height}cm", profile.ThreeSize, profile.Favorite, profile.Color, profile.Dislike, profile.Hobby,
        profile.Charmpoint
    ];

    void ShowContents(Contents contents)
    {
        // The lists need the tab too, because a tap passes it on to choose between the screen of
        // stories and that of voices.
        CurrentContents = charaList.CurrentContents = cardList.CurrentContents = contents;
        contentsTitle.Value = HeroineProfileUtility.GetContentsName(contents);
        profilePage.ActiveSelf = contents == Contents.Profile;
        heroineScenarioList.Node.ActiveSelf = contents == Contents.HeroineScenario;
        charaList.Node.ActiveSelf = contents is Contents.CharacterScenario or Contents.Voice;
        cardList.Node.ActiveSelf = contents == Contents.CardScenario;
        charmList.Node.ActiveSelf = contents == Contents.Charm;
        memorabiliaList.Node.ActiveSelf = contents == Contents.Memorabilia;
    }

    void ShowProfile(int heroineId)
    {
        var record = LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId);
        // Without a record the heroine counts as level 1 for the locks, although the page shows a
        // dash for her level.
        HeroineLevel = record?.Level ?? 1;
        heroineLvNum.Value = record is null ? Unknown : $"{record.Level}";
        heroineExpNum.Value = record is null ? Unknown : $"{HeroineLevelUtility.CalcExp(record.Exp).Exp:N0}";
        heroineExpSlider.Value = record is null ? 0 : MasterData.GetExpRate(record.Exp, eExpType.Heroine);
        scoreNum.Value = $"{RankingUtility.GetHeroineScore(data.Response.HeroineRankingList.FirstOrDefault(), heroineId):N0}";
        var entries = EntriesOf(MasterData.GetMHeroine(heroineId), MasterData.GetMCharacterProfile(heroineId));
        // The authored lines set the count: a line without a text is shown empty, and a text
        // without a line is dropped.
        foreach (var (index, entry) in profileText.Index())
            entry.Show(entries.ElementAtOrDefault(index) ?? "", HeroineLevel, LevelFor(index));
    }

    /// <summary>
    /// Entries 0 to 5 need level 0. From there the level rises by 2 for each entry: 6 needs 3, 7
    /// needs 5, and the last, 11, needs 3 + 2 * 5 = 13.
    /// </summary>
    static int LevelFor(int entry) => entry < FirstLocked ? 0 : FirstLockedLevel + LevelStep * (entry - FirstLocked);

    IEnumerator<Wait> TeachStories()
    {
        yield return Wait.For(Pointing.GuardOpening(this));
        // The flag is saved only in the callback of the second set of dialogs, so a lesson broken
        // off earlier starts again the next time the stories are opened.
        TutorialGuideCharaDialogs(TUTORIAL_GCSET_025_0, static () => TutorialDialogs(TUTORIAL_IPU_SCENARIO_000,
            static () => TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.HEROINE_PROFILE_FIRST)));
    }
}

/// <summary>A line of the profile. It is locked until the heroine has reached a level.</summary>
public sealed class ProfileEntry : Component
{
    [Authored] readonly TextEx value = null!, grayOutText = null!;
    [Authored] readonly Scenode lockCover = null!;

    public void Show(string text, int level, int neededLevel)
    {
        // Reaching the level is enough: an entry that needs 3 is locked at 2 and open at 3.
        var isLocked = level < neededLevel;
        value.Value = isLocked ? "" : text;
        grayOutText.Value = string.Format(Word.LOCK_TEXT_HEROINELEVEL, neededLevel);
        lockCover.ActiveSelf = isLocked;
    }
}

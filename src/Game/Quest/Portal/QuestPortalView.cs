using Nerith.Quests;
using Nerith.Tutorial;
using static Nerith.General.ResumeSettings;
using static Nerith.General.TutorialDefine;
using static Nerith.General.TutorialDefine.eTutorialIds;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>The first screen of the quests, with an entry for each kind of quest.</summary>
public sealed partial class QuestPortalView : UIView
{
    [Authored] readonly ButtonEx mainQuestButton = null!, dailyQuestButton = null!;
    [Authored] readonly ButtonEx towerQuestButton = null!, rankMatchButton = null!;
    [Authored] readonly LimitedQuestButtonObject limitedQuestButton = null!, tarskGrellBattleButton = null!;
    [Authored] readonly LimitedQuestButtonObject limitedRankMatchButton = null!;
    [Authored] readonly List<Scenode> rankMatchLits = [];
    [Authored] readonly Scenode mainQuestCampaignObject = null!, dungeonQuestCampaignObject = null!, mainQuestResume = null!;
    [Authored] readonly BadgeModel challengeableHardBadge = null!;
    [Authored] readonly Button guideButton = null!;
    [Authored] readonly ItemIcon chapterImage = null!;
    [Authored] readonly Text caseNumText = null!, caseTitleText = null!;

    /// <summary>The lists with which it was opened, so that it can be opened anew without asking the server.</summary>
    public QuestPortalPresenter.Context Context { get; private set; } = null!;

    static TutorialFlag Tutorials => TutorialFlag.Instance;

    public void Init(QuestPortalPresenter.Context data) => Context = data;

    public override void OnAwake()
    {
        Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled).Prepend(Unit.Default)
            .Subscribe(_ => SetLamps()).AddTo(this);
        mainQuestCampaignObject.ActiveSelf = QuestUtility.IsCampaign(QuestType.MainQuest);
        dungeonQuestCampaignObject.ActiveSelf = QuestUtility.IsCampaign(QuestType.Dungeon);
        ShowChapter();
        SetHardBadge();
        mainQuestButton.Clicked.Subscribe(_ => AddMainQuestView()).AddTo(this);
        SetEntry(dailyQuestButton, DUNGEON_QUEST_PREPARATION_10, () => AddDungeonPortalView());
        SetEntry(towerQuestButton, TOWER_PREPARATION_16, () => AddTowerFloorSelectView());
        SetEntry(rankMatchButton, RANKMATCH_PREPARATION_32, () => ClickRankMatch(isLimited: false));
        SetEventButtons();
        LocalUser.Instance.QuestsFetched
            .Subscribe(_ => Context = Context with { DungeonList = [.. LocalUser.Instance.GetDungeonQuestAll()] }).AddTo(this);
        guideButton.Clicked.Subscribe(static _ => TutorialDialogs(TUTORIAL_TIPS_QUEST_TOP)).AddTo(this);
        if (Tutorials.IsFlag(CustomFlag.Condition_QuestPortal))
            Run(ShowTutorial());
    }

    /// <summary>An event may have ended meanwhile, and the map may show another chapter.</summary>
    public override void ReturnUpdate()
    {
        SetEventButtons();
        ShowChapter();
    }

    void SetLamps()
    {
        foreach (var (index, lamp) in rankMatchLits.Index())
            lamp.ActiveSelf = index < LocalUser.Instance.GetPvPChallengeTicket();
    }

    /// <summary>Names the chapter that the map will open with: the one that was shown last, else the latest.</summary>
    void ShowChapter()
    {
        var last = QuestKind.MainStory.Chapter;
        var id = new StoryMap(Context.NormalQuestList, isHard: false).IsOpen(last) ? last : StoryMap.LatestChapter(Context.NormalQuestList);
        if (MasterData.GetMMainStoryChapter(id) is not { } chapter)
            return;
        chapterImage.SetItem(chapter.Id);
        caseNumText.Value = StoryMap.CaseNumber(chapter.Id);
        caseTitleText.Value = StoryMap.TitleOf(chapter);
        mainQuestResume.ActiveSelf = ADV.Unfinished.IsInMainStory;
    }

    void SetHardBadge()
    {
        var rights = LocalUser.Instance.HardQuestChallengeRights;
        challengeableHardBadge.SetCount(0);
        if (Tutorials.IsFlag(HARDQUEST_PREPARATION_29) && rights.CurrentValue > 0)
            rights.Subscribe(challengeableHardBadge.SetCount).AddTo(this);
    }

    void SetEntry(ButtonEx button, eTutorialIds step, Action open)
    {
        if (Tutorials.IsNotFlag(step))
            button.SetDisabledColor();
        button.Node.Get<UISwitch>()!.SetMode(Tutorials.IsFlag(step) ? SwitchMode.PatternA : SwitchMode.PatternB);
        button.Clicked.Where(_ => step.IsDoneElseTell()).Subscribe(_ => open()).AddTo(this);
    }

    void SetEventButtons()
    {
        var marathon = QuestUtility.IsExistValidEvent(eEventTypes.MarathonA, TimeEx.NowDateTime)
            ? eEventTypes.MarathonA
            : eEventTypes.MarathonB;
        limitedQuestButton.SetButton(marathon, type => LimitedQuestButtonAction(type));
        tarskGrellBattleButton.SetButton(eEventTypes.Tarsk, static () => QuestUtility.TransitionTarskGrell());
        limitedRankMatchButton.SetButton(eEventTypes.PvP, () => ClickRankMatch(isLimited: true));
    }

    IEnumerator<Wait> ShowTutorial()
    {
        var entrance = mainQuestButton.Node.Get<TweenFirst>()!;
        yield return Wait.For(Pointing.Guard(Wait.Until(() => IsOpen && entrance.TweenFirstState == TweenFirstState.end)));
        // The tutorial shows a copy of the button, which would otherwise repeat the animation.
        entrance.Enabled = false;
        if (Tutorials.IsFlag(CustomFlag.Forced_FirstQuest))
        {
            yield return Wait.For(Pointing.PointAt(mainQuestButton));
            yield break;
        }
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_010_0));
        yield return Wait.For(General.Dialog.Instance.AddTutorialDialogs(TUTORIAL_IPU_AUTO_000));
        LocalUser.Instance.SetTutorialFlag((int)AUTO_AROUND_27, null);
    }
}

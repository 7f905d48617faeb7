using Nerith.Quests;
using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;

namespace Nerith.UI;

/// <summary>The map of one chapter of the main story, in one of two difficulties.</summary>
public sealed partial class QuestSelectView : UIView
{
    const int Prologue = 1;

    [Authored] readonly QuestStrip strip = null!;
    [Authored] readonly QuestProgress progress = null!;
    [Authored] readonly ItemIcon questBG = null!;
    [Authored] readonly PrefabSwitch air = null!;
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly Text caseNumText = null!, caseTitleText = null!;
    [Authored] readonly Text remainHardChallenge = null!, remainHardChallengeCap = null!;
    [Authored] readonly Toggle normalToggle = null!, hardToggle = null!;
    [Authored] readonly Scenode difficulties = null!, disabledHardObject = null!;
    [Authored] readonly BadgeModel challengeableHardBadge = null!;
    [Authored] readonly Button caseSelectButton = null!, guideButton = null!;

    QuestSelectPresenter.Context context = null!;
    StoryMap normal = null!, hard = null!;

    /// <summary>The position of the normal map while the hard one is shown.</summary>
    float? normalScrollPos;

    public override Control? FirstControl => strip.NextButton;

    static MainStory Story => QuestKind.MainStory;

    StoryMap Map => Story.ShowsHardQuests ? hard : normal;

    int Chapter => context.SelectedChapterId;

    bool IsHardOpen => Map.IsHard || hard.IsOpen(Chapter);

    public void Init(QuestSelectPresenter.Context data)
    {
        context = data;
        normal = new(data.NormalQuestList, isHard: false);
        hard = new(data.HardQuestList, isHard: true);
    }

    public override void OnAwake()
    {
        // A link from elsewhere may name a chapter that is not open in the difficulty which was chosen last.
        if (Chapter != 0 && !hard.IsOpen(Chapter) || hard.Records.Count == 0)
            Story.ShowsHardQuests = false;
        if (!Map.IsOpen(Chapter))
            Story.Chapter = context.SelectedChapterId = StoryMap.LatestChapter(Map.Records);
        (Map.IsHard ? hardToggle : normalToggle).IsOn = true;
        normalToggle.Changed.Where(static isOn => isOn).Subscribe(_ => ChangeDifficulty(isHard: false)).AddTo(this);
        hardToggle.Changed.Where(static isOn => isOn).Subscribe(_ => ClickHardToggle()).AddTo(this);
        caseSelectButton.Clicked.Subscribe(_ => MainCanvas.AddQuestCaseSelectView(context)).AddTo(this);
        BeforeShow += FollowChoice;
        guideButton.Clicked.Subscribe(
            static _ => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_TIPS_HARD_TOP)).AddTo(this);
        LocalUser.Instance.HardQuestChallengeRights.Subscribe(_ => ShowHardTries()).AddTo(this);
        UpdateView();
    }

    /// <summary>
    /// Opens the information of the quest that was played last, and then calls the action. Without such a quest, only calls
    /// the action.
    /// </summary>
    public void DirectOpenQuestInfo(Action? opened)
    {
        var id = Story.QuestId;
        if (MasterData.GetMMainStoryQuest(id) is { BattleId: not 0 } row && Map.RecordOf(id) is { } record)
            BattleButtonAction(row, record).WhenOpen(opened);
        else
            opened?.Invoke();
    }

    protected override void OnDestroy()
    {
        if (context is not null)
            Story.LastVisit = new([.. normal.Records, .. hard.Records], strip.ScrollPos);
    }

    void UpdateView(float? keptScrollPos = null)
    {
        var saved = Story.LastVisit;
        Story.LastVisit = null;
        uiSwitch.SetMode(Map.IsHard ? SwitchMode.PatternB : SwitchMode.PatternA);
        SetCaseInfo();
        ShowHardTries();
        var isComplete = CreateList(saved?.QuestList.Select(static record => record.QuestId).ToHashSet());
        arrival?.Stop();
        arrival = Run(DelayUIOperate(isComplete, saved?.ScrollPos, keptScrollPos));
    }

    void SetCaseInfo()
    {
        if (MasterData.GetMMainStoryChapter(Chapter) is not { } chapter)
            return;
        caseNumText.Value = StoryMap.CaseNumber(Chapter);
        caseTitleText.Value = chapter.Name.Replace('.', '　');
        // The prologue has no hard quests, and so nothing that the guide would explain.
        difficulties.ActiveSelf = guideButton.Node.ActiveSelf = Chapter != Prologue;
        questBG.SetItem(Chapter);
        air.Init((Chapter - Prologue) % air.Node.Children.Count);
    }

    void ShowHardTries()
    {
        var rights = LocalUser.Instance.HardQuestChallengeRights.CurrentValue;
        remainHardChallenge.Value = $"{rights}";
        remainHardChallengeCap.Value = $"{LocalUser.Instance.HardQuestChallengeRightsMax.CurrentValue}";
        disabledHardObject.ActiveSelf = !IsHardOpen;
        var canTry = IsHardOpen && TutorialFlag.Instance.IsFlag(eTutorialIds.HARDQUEST_PREPARATION_29);
        challengeableHardBadge.SetCount(canTry ? rights : 0);
    }

    /// <returns>Whether all quests of the chapter are cleared.</returns>
    /// <param name="lastListed">The quests that were open on the last visit.</param>
    bool CreateList(IReadOnlySet<int>? lastListed)
    {
        strip.Clear();
        if (Map.QuestsOf(Chapter - 1).Count == 0)
            strip.AddTerminal(ScenarioObject.StoryStart).ButtonInteractable(false);
        else
            AddLink(ScenarioObject.PreviousChapter, Chapter - 1);

        var quests = Map.QuestsOf(Chapter);
        var isCampaign = QuestUtility.IsCampaign(ResumeSettings.QuestType.MainQuest);
        var episode = 0;
        foreach (var row in quests)
        {
            var record = Map.RecordOf(row.Id);
            var isNew = QuestStrip.HasOpened(row.Id, record?.IsCleared, lastListed);
            if (row.BattleId != 0)
            {
                strip.AddBattle(row.Id, isNew).Set(row, record, (_, _) => BattleButtonAction(row, record), isCampaign, isNew);
                continue;
            }
            var scene = strip.AddScenario(row.Id, isNew);
            scene.Set(row, record, isNew, ++episode);
            scene.Click.Subscribe(ScenarioButtonAction);
        }

        if (quests is [.., { IsLast: 1 }])
            strip.AddTerminal(ScenarioObject.StoryEnd).Click.Subscribe(_ => normal.TellOfTheEnd());
        else
            AddLink(ScenarioObject.NextChapter, Chapter + 1);
        var cleared = quests.Count(row => Map.RecordOf(row.Id) is { IsCleared: > 0 });
        progress.SetProgress(cleared, quests.Count);
        return cleared == quests.Count;
    }

    ScenarioObject AddLink(SwitchMode look, int chapterId)
    {
        var link = strip.AddTerminal(look);
        link.SetJumpChapterID(chapterId);
        link.SetNameText(MasterData.GetMMainStoryChapter(chapterId) is { } chapter ? StoryMap.TitleOf(chapter) : "");
        link.Click.Subscribe(ChapterChangeAction);
        return link;
    }

    void ClickHardToggle()
    {
        if (eTutorialIds.HARDQUEST_PREPARATION_29.IsDoneElseTell() && IsHardOpen)
        {
            normalScrollPos = strip.ScrollPos;
            ChangeDifficulty(isHard: true);
            RecommendEarlierChapter();
            return;
        }
        if (!TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Lock_HardQuest))
        {
            var earlier = Chapter > Prologue + 1
                ? string.Format(Word.HARD_QUEST_CONDITION_ADD, StoryMap.CaseNumber(Chapter - 1))
                : "";
            UIManager.CreateToast(string.Format(Word.HARD_QUEST_CONDITION_BASE, StoryMap.CaseNumber(Chapter), earlier));
        }
        normalToggle.IsOn = true;
    }

    void ChangeDifficulty(bool isHard)
    {
        if (Story.ShowsHardQuests == isHard)
            return;
        Story.ShowsHardQuests = isHard;
        UpdateView(Map.IsHard ? null : normalScrollPos);
    }

    /// <summary>
    /// Hard quests of all finished chapters open together, and the map stays at the chapter that was shown. Those of the first
    /// chapters are the easiest.
    /// </summary>
    void RecommendEarlierChapter()
    {
        var first = Enumerable.Range(Prologue, Chapter - Prologue).FirstOrDefault(id => hard.IsOpen(id) && !hard.IsComplete(id));
        if (first != 0 && !hard.IsBegun(Chapter))
            UIManager.CreateToast(string.Format(Word.HARD_QUEST_BEGINNING, StoryMap.CaseNumber(first)));
    }

    /// <summary>
    /// Shows the chapter that was chosen on the screen above. While that still closes, this one is not active and could not begin
    /// its arrival.
    /// </summary>
    void FollowChoice()
    {
        if (Story.Chapter != Chapter)
            ShowChapter(Story.Chapter);
    }

    void ChapterChangeAction(ScenarioObject link)
    {
        if (Map.IsOpen(link.JumpChapterID))
            // The new map destroys the link, which must exist until its tap is handled.
            Observable.NextFrame().Subscribe(link.JumpChapterID, (_, chapterId) => ShowChapter(chapterId)).AddTo(this);
        else
            Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, "未開放です\nクエストを進めてください");
    }

    void ShowChapter(int chapterId)
    {
        Story.Chapter = context.SelectedChapterId = chapterId;
        normalScrollPos = null;
        UpdateView();
    }

    static UIView? BattleButtonAction(MMainStoryQuest row, Api.Mainquest.Quest? record)
    {
        if (record is null)
            return MainCanvas.AddQuestInfoView(
                new(row, null, QuestUtility.GetBattleMission(row.BattleId), isOpen: false, isClear: false, isSkippable: false));
        Story.QuestId = row.Id;
        var missions = record.BattleMission;
        return QuestUtility.PrepareBattle(row.BattleId, missions, row.Name, row.Name)
            ? MainCanvas.AddQuestInfoView(
                new(row, record, missions.MissionList, isOpen: true, record.IsCleared == 1, missions.IsComplete()))
            : null;
    }

    static void ScenarioButtonAction(ScenarioObject node)
    {
        if (node.Quest is null)
            UIManager.CreateToast(QuestUtility.WhatOpens(MasterData.GetMMainStoryQuest(node.QuestID)!));
        else
            QuestUtility.ScenarioButtonAction(node.QuestID, node.Quest, eQuestType.MainQuest);
    }
}

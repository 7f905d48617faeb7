/*
 * Builds the quest strip of a story event from the master table and the player's records, and
 * keeps it in step with the chosen tab and the event's end. Init must come before OnAwake, since
 * it sets the event and the records that everything else reads. UpdateView rebuilds the strip
 * whenever the tab changes or the event ends, and a routine then scrolls it once the layout is
 * done. The tab, the last quest and the last visit live in QuestKind.EventStory, so they outlast
 * the screen.
 */
using Nerith.Quests;
using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>
/// The map of a story event, NORMAL or EXTRA. Once the event is over only its shop and its point rewards are left.
/// </summary>
public sealed partial class LimitedQuestSelectView : UIView
{
    /// <summary>The kind of a quest that NORMAL and EXTRA share.</summary>
    const int OnBothTabs = 2;

    [Authored] readonly QuestStrip strip = null!;
    [Authored] readonly QuestProgress progress = null!;
    [Authored] readonly Toggle normalToggle = null!, extraToggle = null!;
    [Authored] readonly Scenode extraLock = null!, endedObject = null!;
    [Authored] readonly List<Scenode> whileHolding = [];
    [Authored] readonly Button helpButton = null!;

    LimitedQuestSelectPresenter.Context context = null!;
    MEvent mEvent = null!;
    /// <summary>
    /// Taken in Init and changed only by WatchForEnd, so that the whole screen switches to its
    /// ended state at once. IsHoldingNow asks anew each time.
    /// </summary>
    bool isEventHolding;
    Routine? arrival;

    public override Control? FirstControl => strip.NextButton;

    static EventStory Story => QuestKind.EventStory;

    /// <summary>
    /// One record of a quest with IsExtra 1 opens the tab. Quests on both tabs have 2 and do not
    /// count.
    /// </summary>
    bool IsExtraOpen => context.EventQuestList.Any(
        static record => MasterData.GetMEventStoryQuest(record.QuestId) is { IsExtra: 1 });

    bool IsHoldingNow => QuestUtility.IsEventHolding(mEvent.StartAt, mEvent.EndAt);

    public void Init(LimitedQuestSelectPresenter.Context data)
    {
        context = data;
        mEvent = MasterData.GetMEvent(QuestKind.EventId)
            ?? throw new InvalidOperationException("An event's map needs the event's id in QuestKind.EventId.");
        isEventHolding = IsHoldingNow;
        // The difficulty may be left over from another event.
        if (!IsExtraOpen)
            Story.IsExtraMap = false;
    }

    public override void OnAwake()
    {
        SetButtonAction();
        SetEventInfo();
        UpdateView();
        helpButton.Clicked.Subscribe(static _ => Explain()).AddTo(this);
        if (GamePlayerPrefs.IsLeftDownBunner(mEvent.Type))
            GamePlayerPrefs.Instance.UpdateFirstEventBadge(mEvent.Type, mEvent.Id);
        (Story.IsExtraMap ? extraToggle : normalToggle).IsOn = true;
        // Connected after the first toggle is set. Switching tabs also reports the toggle that
        // goes off, so only the one going on is handled.
        normalToggle.Changed.Where(static isOn => isOn).Subscribe(_ => ChangeDifficulty(isExtra: false)).AddTo(this);
        extraToggle.Changed.Where(static isOn => isOn).Subscribe(_ => ClickExtraToggle()).AddTo(this);
        if (isEventHolding)
            Run(WatchForEnd());
    }

    public void UpdateView()
    {
        SetUserEventData();
        PreCreateList();
    }

    /// <summary>
    /// Opens the information of the quest that was played last, and then calls the action. Without such a quest, only calls
    /// the action.
    /// </summary>
    public void DirectOpenQuestInfo(Action? opened)
    {
        var id = Story.QuestId;
        // A quest with BattleId 0 is a scenario and has no information to open, so it only runs
        // the action, as does a quest without a record.
        if (MasterData.GetMEventStoryQuest(id) is { BattleId: not 0 } row && RecordOf(row) is { } record)
            BattleButtonAction(row, record).WhenOpen(opened);
        else
            opened?.Invoke();
    }

    protected override void OnDestroy()
    {
        // The context is null if the screen goes before Init has run, and then there is no visit
        // to save.
        if (context is not null)
            SaveEventQuestInfo();
    }

    void SaveEventQuestInfo() => Story.LastVisit = new(context.EventQuestList, strip.ScrollPos);

    Api.Mainquest.Quest? RecordOf(MEventStoryQuest row) =>
        context.EventQuestList.FirstOrDefault(record => record.QuestId == row.Id);

    void PreCreateList()
    {
        var saved = Story.LastVisit;
        // The visit is used once. A later change of tab finds none and scrolls to the next quest
        // instead of the old position.
        Story.LastVisit = null;
        // Drops a visit that has no quest of this event, such as one left by another event, as its
        // position and quests would not fit.
        if (saved?.QuestList.Any(record => MasterData.GetMEventStoryQuest(record.QuestId)?.EventId == mEvent.Id) != true)
            saved = null;
        whileHolding.ForEach(node => node.ActiveSelf = isEventHolding);
        endedObject.ActiveSelf = !isEventHolding;
        extraLock.ActiveSelf = !IsExtraOpen;
        strip.Clear();
        var quests = MasterData.GetMEventStoryQuestAll()
            .Where(row => isEventHolding && row.EventId == mEvent.Id && IsOnTab(row)).ToList();
        if (isEventHolding)
            CreateList(quests, saved?.QuestList.Select(static record => record.QuestId).ToHashSet());
        // The first quest in table order that is not cleared, with or without a record. If two of
        // three are cleared and the third has no record, next is the third and the progress is 2
        // of 3.
        var next = quests.Find(row => RecordOf(row) is not { IsCleared: > 0 });
        progress.SetProgress(quests.Count(row => RecordOf(row) is { IsCleared: > 0 }), quests.Count);
        // Stops the routine of the earlier list, which could otherwise still scroll the new one.
        arrival?.Stop();
        arrival = Run(DelayUIOperate(next, saved?.ScrollPos));
    }

    /// <summary>
    /// On NORMAL, rows with IsExtra 0 or 2 pass; on EXTRA, rows with 1 or 2.
    /// </summary>
    static bool IsOnTab(MEventStoryQuest row) => row.IsExtra == OnBothTabs || row.IsExtra == (Story.IsExtraMap ? 1 : 0);

    /// <param name="lastListed">The quests that were open on the last visit.</param>
    void CreateList(List<MEventStoryQuest> quests, IReadOnlySet<int>? lastListed)
    {
        strip.AddTerminal(ScenarioObject.EventStart).ButtonInteractable(false);
        foreach (var row in quests)
        {
            var record = RecordOf(row);
            var isNew = QuestStrip.HasOpened(row.Id, record?.IsCleared, lastListed);
            // BattleId 0 marks a scenario; any other value is a battle.
            if (row.BattleId != 0)
            {
                strip.AddBattle(row.Id, isNew).Set(row, record, (_, _) => BattleButtonAction(row, record), isNew);
                continue;
            }
            var scene = strip.AddScenario(row.Id, isNew);
            scene.Set(row, record, isNew);
            scene.Click.Subscribe(ScenarioButtonAction);
        }
        strip.AddTerminal(ScenarioObject.EventEnd).ButtonInteractable(false);
    }

    IEnumerator<Wait> DelayUIOperate(MEventStoryQuest? next, float? leftAt)
    {
        // The strip has its width only after the layout.
        yield return Wait.Frame;
        // A null next means that all listed quests are cleared, or that the list is empty because
        // the event is over.
        strip.Show(isEndReached: next is null);
        if (leftAt is { } left)
            strip.ScrollPos = left;
        else if (next is null)
            strip.ScrollToEnd();
        else
            strip.ScrollTo(next.Id);
        yield return Wait.For(strip.Arrive(this));
        const TutorialFlag.Local_Flag explained = TutorialFlag.Local_Flag.LIMITED_QUEST_FIRST;
        // The flag holds the id of the event explained last, so another event's id brings the
        // explanation up again. It is saved through the action for closing.
        if (isEventHolding && TutorialFlag.Instance.GetFlagValue(explained) != mEvent.Id)
            Explain(() => TutorialFlag.Instance.SaveFlag(explained, mEvent.Id));
    }

    static void Explain(Action? closed = null) =>
        Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_TIPS_LIMITED_QUEST_TOP, closed);

    /// <summary>
    /// When the event is over and this screen is in front, empties the map, shows the event as ended and tells the
    /// player.
    /// </summary>
    IEnumerator<Wait> WatchForEnd()
    {
        // If the event ends while another screen is in front, the notice waits until this one is
        // back.
        yield return Wait.Until(() => MainCanvas.Instance.CurrentView == this && !IsHoldingNow);
        // Has to change before UpdateView, which reads it to empty the strip and show the ended
        // state.
        isEventHolding = false;
        LocalUser.Instance.ClearQuestDatas();
        UpdateView();
        Dialog.ShowNotice(Word.DIALOG_TILE_CONFIRM, "イベントの開催期間が終了しました。");
    }

    void ClickExtraToggle()
    {
        if (IsExtraOpen)
        {
            ChangeDifficulty(isExtra: true);
            return;
        }
        UIManager.CreateToast("NORMAL全クリアで解放");
        // EXTRA was never entered, so ChangeDifficulty finds NORMAL already set and does not
        // rebuild the list.
        normalToggle.IsOn = true;
    }

    void ChangeDifficulty(bool isExtra)
    {
        if (Story.IsExtraMap == isExtra)
            return;
        // Set before the update, because IsOnTab picks the rows by it.
        Story.IsExtraMap = isExtra;
        UpdateView();
    }

    UIView? BattleButtonAction(MEventStoryQuest row, Api.Mainquest.Quest? record)
    {
        QuestInfoPresenter.Context info;
        // A closed quest has no record to take missions from, so they come from its battle. It is
        // not stored as the last quest either.
        if (record is null)
            info = new(row, QuestUtility.GetBattleMission(row.BattleId), isOpen: false, isClear: false, isSkippable: false);
        else
        {
            Story.QuestId = row.Id;
            var missions = record.BattleMission;
            if (!QuestUtility.PrepareBattle(row.BattleId, missions, $"QUEST {row.QuestNo}", row.Name))
                return null;
            info = new(row, missions.MissionList, isOpen: true, record.IsCleared == 1, missions.IsComplete());
        }
        // The information screen may outlive this one, so the points are updated only while this
        // view is alive.
        info.Actions.UpdateEventPoint = () => this.Alive()?.SetUserEventData();
        return MainCanvas.AddQuestInfoView(info);
    }

    static void ScenarioButtonAction(ScenarioObject node)
    {
        if (node.Quest is null)
            UIManager.CreateToast(QuestUtility.WhatOpens(MasterData.GetMEventStoryQuest(node.QuestID)!));
        else
            QuestUtility.ScenarioButtonAction(node.QuestID, node.Quest, eQuestType.EventQuest);
    }
}

using Nerith.Api.Pvp;
using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.General.ResumeSettings;

namespace Nerith.UI;

// What the entries open. The quest scene uses the same methods when the player comes back from a quest.
public sealed partial class QuestPortalView
{
    static ResumeSettings Resume => ResumeSettings.Instance;

    public UIView? AddMainQuestView()
    {
        Resume.questType.Value = QuestType.MainQuest;
        return MainCanvas.AddQuestSelectView(
            new(Resume.WorldMapChapterID.Value, Context.NormalQuestList, Context.HardQuestList));
    }

    public Observable<UIView?> LimitedQuestButtonAction(eEventTypes type) =>
        LimitedQuestButtonAction(QuestUtility.GetOpenEventIdFromEventType(type));

    /// <summary>Opens the map of an event. The result is null if nothing opens.</summary>
    public Observable<UIView?> LimitedQuestButtonAction(int eventId)
    {
        if (MasterData.GetMEvent(eventId) is null || !TutorialDefine.eTutorialIds.COMMUNICATION_13.IsDoneElseTell())
            return Observable.Return<UIView?>(null);
        Resume.EventID.Value = eventId;
        var own = Context.EventQuestList.Where(record => MasterData.GetMEventStoryQuest(record.QuestId)?.EventId == eventId);
        return QuestUtility.TransitionEventQuest(new([.. own]));
    }

    /// <summary>Opens the list of past events, which is requested only once.</summary>
    public Observable<UIView?> ClickMemory() => Resume.ResponseMemory.Value is null
        ? API.QuestMemory().Answered(static response => Resume.ResponseMemory.Value = response)
            .Select(static _ => AddMemoryView())
        : Observable.Return(AddMemoryView());

    public UIView? AddDungeonPortalView()
    {
        Resume.questType.Value = QuestType.Dungeon;
        var view = MainCanvas.AddDungeonPortalView(new(Context.DungeonList));
        view?.AddCloseBeforCallback = () =>
        {
            if (view is DungeonPortalView { UpdateContext: { } updated })
                Context = Context with { DungeonList = updated.DungeonList };
        };
        return view;
    }

    public UIView? AddTowerFloorSelectView()
    {
        Resume.questType.Value = QuestType.Tower;
        return MainCanvas.AddTowerFloorSelectView(new TowerFloorSelectArgument(Context.TowerList));
    }

    public static UIView? AddPvPView(bool isLimited, ResponseTop top, ResponseGetList rivals)
    {
        // With the kind of the last story quest, the return from a match would count as the end of that quest.
        Resume.questType.Value = isLimited ? QuestType.EventPvP : QuestType.PvP;
        Resume.IsLimitedPvP.Value = isLimited;
        var view = isLimited
            ? MainCanvas.AddLimitedPvPTopView(new LimitedPvPTopPresenter.Context(top, rivals, PvPType.EventRank))
            : MainCanvas.AddPvPTopView(new PvPTopPresenter.Context(top, rivals, PvPType.NormalRank));
        view.WhenOpen(static () => Loading.Instance.Hide(LoadingType.Tips));
        return view;
    }

    static UIView? AddMemoryView() => MainCanvas.AddQuestMemoryView(new([.. Resume.ResponseMemory.Value!.EventList]));

    /// <summary>Opens the arena. Its rewards are kept even if the player leaves the portal before the answer comes.</summary>
    void ClickRankMatch(bool isLimited) => API.PvPTop(isLimited).Do(static top => LocalUser.Instance.Merge(top.Response))
        .Where(_ => IsAlive).SelectMany(static _ => API.PvPGetList(), static (top, rivals) => (top, rivals))
        .Where(_ => IsAlive).Subscribe(answers => AddPvPView(isLimited, answers.top.Response, answers.rivals.Response));
}

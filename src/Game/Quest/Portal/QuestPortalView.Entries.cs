using Nerith.Api.Pvp;
using Nerith.Networking;
using Nerith.Quests;

namespace Nerith.UI;

// What the entries open. The quest scene uses the same methods when the player comes back from a quest.
public sealed partial class QuestPortalView
{
    public UIView? AddMainQuestView()
    {
        QuestKind.Current = QuestKind.MainStory;
        return MainCanvas.AddQuestSelectView(
            new(QuestKind.MainStory.Chapter, Context.NormalQuestList, Context.HardQuestList));
    }

    public Observable<UIView?> LimitedQuestButtonAction(eEventTypes type) =>
        LimitedQuestButtonAction(QuestUtility.GetOpenEventIdFromEventType(type));

    /// <summary>Opens the map of an event. The result is null if nothing opens.</summary>
    public Observable<UIView?> LimitedQuestButtonAction(int eventId)
    {
        if (MasterData.GetMEvent(eventId) is null || !TutorialDefine.eTutorialIds.COMMUNICATION_13.IsDoneElseTell())
            return Observable.Return<UIView?>(null);
        QuestKind.EventId = eventId;
        var own = Context.EventQuestList.Where(record => MasterData.GetMEventStoryQuest(record.QuestId)?.EventId == eventId);
        return QuestUtility.TransitionEventQuest(new([.. own]));
    }

    /// <summary>Opens the list of past events, which is requested only once.</summary>
    public Observable<UIView?> ClickMemory() => QuestKind.Memory.Scenes is null
        ? API.QuestMemory().Answered(static response => QuestKind.Memory.Scenes = response)
            .Select(static _ => AddMemoryView())
        : Observable.Return(AddMemoryView());

    public UIView? AddDungeonPortalView()
    {
        QuestKind.Current = QuestKind.Dungeons;
        var view = MainCanvas.AddDungeonPortalView(new(Context.DungeonList));
        view?.BeforeClose += () =>
        {
            if (view is DungeonPortalView { UpdateContext: { } updated })
                Context = Context with { DungeonList = updated.DungeonList };
        };
        return view;
    }

    public UIView? AddTowerFloorSelectView()
    {
        QuestKind.Current = QuestKind.Tower;
        return MainCanvas.AddTowerFloorSelectView(new TowerFloorSelectArgument(Context.TowerList));
    }

    public static UIView? AddPvPView(bool isLimited, ResponseTop top, ResponseGetList rivals)
    {
        // With the kind of the last story quest, the return from a match would count as the end of that quest.
        QuestKind.MatchOf(isLimited).Choose();
        var view = isLimited
            ? MainCanvas.AddLimitedPvPTopView(new LimitedPvPTopPresenter.Context(top, rivals, PvPType.EventRank))
            : MainCanvas.AddPvPTopView(new PvPTopPresenter.Context(top, rivals, PvPType.NormalRank));
        view.WhenOpen(static () => Loading.Instance.Hide(LoadingType.Tips));
        return view;
    }

    static UIView? AddMemoryView() => MainCanvas.AddQuestMemoryView(new([.. QuestKind.Memory.Scenes!.EventList]));

    /// <summary>Opens the arena. Its rewards are kept even if the player leaves the portal before the answer comes.</summary>
    void ClickRankMatch(bool isLimited) => API.PvPTop(isLimited).Do(static top => LocalUser.Instance.Merge(top.Response))
        .Where(_ => IsAlive).SelectMany(static _ => API.PvPGetList(), static (top, rivals) => (top, rivals))
        .Where(_ => IsAlive).Subscribe(answers => AddPvPView(isLimited, answers.top.Response, answers.rivals.Response));
}

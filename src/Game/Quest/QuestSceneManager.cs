using Nerith.Battle;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.Tutorial;
using static Nerith.Tutorial.TutorialFlag;

namespace Nerith.UI;

/// <summary>
/// The scene in which quests are chosen. It opens the portal, and above that the screen that its arguments name.
/// In the first tutorial it starts the first quests at once instead.
/// </summary>
public sealed class QuestSceneManager : SceneManagerBase
{
    const int FirstStoryQuest = 101, FirstBattleQuest = 102;

    IReadOnlyDictionary<string, object?> data = null!;
    bool hasArrived;

    static LocalUser User => LocalUser.Instance;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        this.data = data;
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        if (!data.IsSkipPortalBGM())
            QuestUtility.PlayQuestPortalBGM();
        ChosenParty.Assist = null;
        QuestUtility.EndAutoQuest();
        Header.Instance.SetSection(Section.Quest, isCallOnValueChanged: false);
        var result = data.BattleResult();
        // A battle has reported its own end.
        if (result != 0 && QuestKind.Current is { } kind && kind.IsOnlyRead(kind.QuestId))
            API.MainquestEnd(result, kind.Story).Failed(QuestUtility.OnError)
                .Subscribe(request => MainquestEndResponse(request.Response, kind)).AddTo(this);
        else
            QuestGet();
    }

    public override void ChangeToComplete() => hasArrived = true;

    void MainquestEndResponse(Api.Story.ResponseEnd response, QuestKind kind)
    {
        ADV.StoryBookmark.Remove(kind.ScenarioOf(kind.QuestId));
        User.Merge(response);
        User.FetchUnlistedSpoils(response);
        User.SetQuestRewards(response.FirstResultList);
        PyrelleUtilities.ScenarioComplete(kind.QuestId, kind.Story);
        Achievement.Instance.AddMission(response.MissionList);
        // The old lists lack the quests that this one has opened.
        User.ClearQuestDatas();
        QuestGet();
    }

    void QuestGet()
    {
        if (User.IsSetQuestDatas())
        {
            Log.Info("ローカルユーザーに既にクエスト情報があるので通信をスキップします");
            Run(Complete());
            return;
        }
        FetchQuests().Subscribe(_ => Run(Complete())).AddTo(this);
    }

    static Observable<Unit> FetchQuests() => API.QuestGet().Failed(QuestUtility.OnError).Answered(User.UpdateQuest);

    /// <summary>Fetches the tries at hard quests and dungeons anew each day, also for the open screens.</summary>
    static IEnumerator<Wait> RenewTriesDaily()
    {
        for (var day = User.HardQuestRightsDay; ;)
        {
            yield return Wait.Until(() => TimeEx.Today > day);
            day = TimeEx.Today;
            yield return Wait.For(API.UserGet().Answered(User.Merge)
                .SelectMany(static _ => FetchQuests()));
        }
    }

    IEnumerator<Wait> Complete()
    {
        var lists = QuestPortalPresenter.Context.Of(User);
        ReportUnknownQuests(lists);
        lists.IsSkipPlayBGM = data.IsSkipPortalBGM();
        if (QuestUtility.IsInFirstQuests || data.IsMainQuest() && TutorialFlag.Instance.IsFlag(CustomFlag.Forced_Gacha))
        {
            NotifyOnSceneInitialized();
            // The next change of scene can begin only after this one has ended.
            yield return Wait.Until(() => hasArrived);
            if (QuestUtility.IsInFirstQuests)
                StartFirstQuests(lists.NormalQuestList);
            else
                GoToHomeScene();
            yield break;
        }

        var hasTutorial = TutorialFlag.Instance.IsFlag(CustomFlag.Condition_QuestPortal);
        var portal = (QuestPortalView)MainCanvas.AddQuestPortalView(lists)!;
        if (hasTutorial)
            QuestArrival.HideLoading();
        else
            portal.WhenOpen(() => QuestKind.AskedFor(data).Arrive(new(this, portal, data)));
        NotifyOnSceneInitialized();
        Run(RenewTriesDaily());
    }

    /// <summary>Logs records without a row in the master data. The maps leave them out.</summary>
    static void ReportUnknownQuests(QuestPortalPresenter.Context lists)
    {
        var unknown = lists.NormalQuestList.Concat(lists.HardQuestList)
            .Where(static record => MasterData.GetMMainStoryQuest(record.QuestId) is null)
            .Concat(lists.EventQuestList.Where(static record => MasterData.GetMEventStoryQuest(record.QuestId) is null));
        foreach (var record in unknown)
            Log.Warn($"The server names the quest {record.QuestId}, which the master data don't have.");
    }

    static void StartFirstQuests(IReadOnlyList<Api.Mainquest.Quest> quests)
    {
        var id = TutorialFlag.Instance.IsFlag(CustomFlag.Forced_FirstBattle) ? FirstBattleQuest : FirstStoryQuest;
        if (quests.FirstOrDefault(quest => quest.QuestId == id) is not { } record
            || MasterData.GetMMainStoryQuest(id) is not { } row)
        {
            QuestUtility.FailToHome(Word.ERROR_TITLE_MAIN_QUEST, "クエストが見つかりません。");
            return;
        }
        QuestKind.Current = QuestKind.MainStory;
        QuestKind.Current.QuestId = id;
        QuestKind.MainStory.LastVisit = new(quests, QuestKind.MainStory.LastVisit?.ScrollPos ?? 0);
        if (row.BattleId == 0)
            QuestUtility.ScenarioButtonAction(id, record, eQuestType.MainQuest);
        else
            QuestUtility.CoStartQuest(record).Subscribe();
    }

    static void GoToHomeScene()
    {
        Header.Instance.EmphasisGuardActive(isTouchActive: true, isBgActive: false);
        Header.Instance.EmphasisTouchGuard(true);
        Loading.Instance.Show(LoadingType.Tips);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
    }
}

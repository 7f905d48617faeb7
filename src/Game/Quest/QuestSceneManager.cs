using Nerith.Api.Pvp;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.Tutorial;
using static Nerith.General.ResumeSettings;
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

    static ResumeSettings Resume => ResumeSettings.Instance;

    static LocalUser User => LocalUser.Instance;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        this.data = data;
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        if (!data.IsSkipPortalBGM())
            QuestUtility.PlayQuestPortalBGM();
        Resume.FriendAssist.Value = new();
        QuestUtility.EndAutoQuest();
        Header.Instance.SetSection(Section.Quest, isCallOnValueChanged: false);
        var result = data.BattleResult();
        if (result != 0 && KindOfReadQuest() is { } kind)
            API.MainquestEnd(result, kind.Story).Failed(QuestUtility.OnError)
                .Subscribe(request => MainquestEndResponse(request.Response, kind)).AddTo(this);
        else
            QuestGet();
    }

    public override void ChangeToComplete() => hasArrived = true;

    /// <summary>The kind of the last quest if it was only a story; null after a battle, which reports its own end.</summary>
    static StoryQuests? KindOfReadQuest() =>
        QuestKind.Current is StoryQuests story && story.IsOnlyRead(Resume.WorldMapEpisodeID.Value) ? story : null;

    void MainquestEndResponse(Api.Story.ResponseEnd response, StoryQuests kind)
    {
        ADV.StoryBookmark.Remove(kind.ScenarioOf(Resume.WorldMapEpisodeID.Value));
        User.Merge(response);
        User.FetchUnlistedSpoils(response);
        User.SetQuestRewards(response.FirstResultList);
        PyrelleUtilities.ScenarioComplete(Resume.WorldMapEpisodeID.Value, kind.Story);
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

        var hasLesson = TutorialFlag.Instance.IsFlag(CustomFlag.Condition_QuestPortal);
        var portal = (QuestPortalView)MainCanvas.AddQuestPortalView(lists)!;
        if (hasLesson)
            LoadingHide();
        else
            portal.WhenOpen(() => QuestPortalOpened(portal));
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
        Resume.questType.Value = QuestType.MainQuest;
        Resume.mainQuestInfo.Value = new(quests, Resume.mainQuestInfo.Value?.ScrollPos ?? 0);
        Resume.WorldMapEpisodeID.Value = id;
        Resume.BattleId.Value = row.BattleId;
        Resume.BattleType.Value = (int)BattleType.Normal;
        if (row.BattleId == 0)
            QuestUtility.ScenarioButtonAction(id, record, eQuestType.MainQuest);
        else
            QuestUtility.CoStartQuest(record).Subscribe();
    }

    void QuestPortalOpened(QuestPortalView portal)
    {
        if (data.IsMainQuest())
            Enter<QuestSelectView>(portal.AddMainQuestView(), map => Reopen(map.DirectOpenQuestInfo));
        else if (data.IsEventQuest())
            portal.LimitedQuestButtonAction(Resume.EventID.Value)
                .Subscribe(view => Enter<LimitedQuestSelectView>(view, map => Reopen(map.DirectOpenQuestInfo))).AddTo(this);
        else if (data.IsMemory())
            portal.ClickMemory().Subscribe(view => Enter<QuestMemoryView>(view, OpenMemories)).AddTo(this);
        else if (data.IsDungeonQuest())
            Enter<DungeonPortalView>(portal.AddDungeonPortalView(), OpenDungeon);
        else if (data.IsPvPQuest())
            OpenMatches();
        else if (data.IsTowerQuest())
            Enter<UIView>(portal.AddTowerFloorSelectView(), static _ => LoadingHide());
        else if (data.IsTarskQuest())
            QuestUtility.TransitionTarskGrell(LoadingHide, isFromBattle: data.BattleResult() != 0);
        else
            LoadingHide();
    }

    /// <summary>
    /// Calls the action when the screen has opened. If it is not the expected one, only hides the loading screen.
    /// </summary>
    static void Enter<T>(UIView? view, Action<T> opened) where T : UIView
    {
        if (view is T expected)
            expected.WhenOpen(() => opened(expected));
        else
            LoadingHide();
    }

    void Reopen(Action<Action?> openQuestInfo)
    {
        if (data.IsOpenQuestInfo())
            openQuestInfo(LoadingHide);
        else
            LoadingHide();
    }

    static void OpenMemories(QuestMemoryView events)
    {
        if (!events.ExternalButtonAction(Resume.EventID.Value, LoadingHide))
            LoadingHide();
    }

    void OpenDungeon(DungeonPortalView dungeons) => Enter<DungeonQuestSelectView>(
        Resume.dungeonType.Value < DungeonType.Exp ? null : dungeons.DungeonButtonAction(Resume.dungeonType.Value),
        row => Reopen(row.DirectOpenQuestInfo));

    void OpenMatches()
    {
        if (!data.IsNeedApi())
        {
            AddPvPView(new(), new());
            return;
        }
        API.PvPTop(data.IsLimitedPvP()).Failed(PvPAPIError).Subscribe(top =>
        {
            LocalUser.Instance.Merge(top.Response);
            if (data.IsLimitedPvP())
                AddPvPView(top.Response, new());
            else
                API.PvPGetList().Subscribe(rivals => AddPvPView(top.Response, rivals.Response)).AddTo(this);
        }).AddTo(this);
    }

    void AddPvPView(ResponseTop top, ResponseGetList rivals)
    {
        var view = QuestPortalView.AddPvPView(data.IsLimitedPvP(), top, rivals);
        if (!data.IsPvPMock())
            return;
        Resume.questType.Value = QuestType.PvPMock;
        view.WhenOpen(static () =>
        {
            Loading.Instance.Show(LoadingType.Tips);
            MainCanvas.AddPvPDefenseDeckView().WhenOpen(LoadingHide);
        });
    }

    static void PvPAPIError(ResponseHeader header) => QuestUtility.FailToHome(Word.ERROR_TITLE_API, header.ErrorMsg);

    static void GoToHomeScene()
    {
        Header.Instance.EmphasisGuardActive(isTouchActive: true, isBgActive: false);
        Header.Instance.EmphasisTouchGuard(true);
        Loading.Instance.Show(LoadingType.Tips);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
    }

    static void LoadingHide() => Loading.Instance.Hide(LoadingType.Tips);
}

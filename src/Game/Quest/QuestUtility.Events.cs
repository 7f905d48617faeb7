using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.ResumeSettings;

namespace Nerith.General;

// Which events run, and how their screens open.
public static partial class QuestUtility
{
    const string EventMovie = "Assets/AssetBundle/Graphics/Movie/EventBG/{0}.mp4";

    static readonly string[] raidDifficulties = ["Normal", "Hard", "VeryHard", "Extra", "Hell", "Original"];

    /// <summary>The events that the server has last named as running.</summary>
    public static IEnumerable<MEvent> OpenEvents => LocalUser.Instance.EventList.Select(MasterData.GetMEvent).OfType<MEvent>();

    /// <summary>Whether an event runs at a time of the game's calendar: from its start until just before its end.</summary>
    public static bool IsValidEvent(int eventId, DateTime time) =>
        MasterData.GetMEvent(eventId) is { } row && time.IsWithin(row.StartAt, row.EndAt);

    public static bool IsExistValidEvent(eEventTypes type, DateTime time) =>
        OpenEvents.Any(row => row.Type == (int)type && IsValidEvent(row.Id, time));

    public static bool IsEventHolding(string start, string end) => TimeEx.IsWithInPeriod(start, end);

    /// <summary>The id of the running event of a type; −1 if there is none.</summary>
    public static int GetOpenEventIdFromEventType(eEventTypes type) =>
        OpenEvents.FirstOrDefault(row => row.Type == (int)type)?.Id ?? -1;

    /// <summary>Whether an event is running that makes quests of this kind drop more.</summary>
    public static bool IsCampaign(QuestType type) =>
        QuestKind.Of(type).DropCampaign is not eEventTypes.None and var campaign && GetOpenEventIdFromEventType(campaign) >= 0;

    /// <summary>Opens the map of an event. If its first scene is unread, plays that instead, and the result is empty.</summary>
    public static Observable<UIView?> TransitionEventQuest(LimitedQuestSelectPresenter.Context context)
    {
        QuestKind.Current = QuestKind.EventStory;
        if (context.EventQuestList is not [{ IsCleared: 0 } first, ..]
            || MasterData.GetMEventStoryQuest(first.QuestId) is not { BattleId: 0 } row
            || !IsValidEvent(row.EventId, TimeEx.NowDateTime))
            return Observable.Return(MainCanvas.AddLimitedQuestSelectView(context));

        PlayQuestPortalBGM();
        var request = StoryStart(first.QuestId, eQuestType.EventQuest, header => FailToHome("クエストエラー", header.ErrorMsg));
        return QuestKind.EventStory.Start(first.QuestId, first, SceneType.Quest, null, PresetAnswer, request).Where(result =>
        {
            if (result != QuestStartResult.Scenario)
                return true;
            QuestKind.EventStory.LastVisit = new(context.EventQuestList, 0);
            Loading.Instance.Show(LoadingType.Tips);
            return false;
        }).Select(static UIView? (_) => null);
    }

    /// <summary>Opens the raid event, after its story where that is still to be seen.</summary>
    /// <param name="isFromBattle">Whether the player comes from a raid.</param>
    public static void TransitionTarskGrell(Action? opened = null, bool isFromBattle = false)
    {
        var eventId = GetOpenEventIdFromEventType(eEventTypes.Tarsk);
        if (eventId <= 0)
        {
            UIManager.CreateToast("Tarskの開催期間は終了しました");
            opened?.Invoke();
            return;
        }
        API.RaidGet().Subscribe(request =>
        {
            QuestKind.Current = QuestKind.Raid;
            QuestKind.EventId = eventId;
            if (ValidScenario(request.Response.ScenarioId))
            {
                PlayQuestPortalBGM();
                QuestKind.Raid.StartStory(request.Response.ScenarioId, SceneType.Quest, answer: PresetAnswer).Subscribe();
                return;
            }
            MainCanvas.AddTarskTopView(new(request.Response, isFromBattle)).WhenOpen(opened);
        });
    }

    public static string GetTarskDifficultyString(int difficulty) => raidDifficulties.ElementAtOrDefault(difficulty - 1) ?? "";

    public static bool IsEnableReceiveTarskGrellReward(Api.DataRaid.RaidData raid) =>
        raid.State == (int)eRaidState.Defeated && raid.IsParticipated && !raid.IsRewardReceived;

    /// <summary>Plays the movie for the event's kind. The result is null if there is no movie.</summary>
    public static Observable<MovieClip?> SetEventBackgroundMovie(VideoPlayer player, MEvent row)
    {
        var address = string.Format(System.Globalization.CultureInfo.InvariantCulture, EventMovie, row.Type);
        if (!ResourceLoader.IsExistAddress<MovieClip>(address))
            return Observable.Return<MovieClip?>(null);
        return ResourceLoader.LoadFor<MovieClip>(player, address).Do(clip => player.Open(clip).Play())!;
    }

    /// <summary>Shows an error, and then changes to the home screen as soon as possible.</summary>
    public static void FailToHome(string title, string reason)
    {
        Log.Info(reason);
        Dialog.Instance.AddConfirmDialog(title, reason + "\nホームに戻ります。").Subscribe(static _ =>
        {
            Loading.Instance.Hide();
            // A second error may have led to the title screen, where nobody is logged in.
            if (!LocalUser.Instance.Loaded)
                return;
            var levels = LevelManager.Instance;
            if (!levels.ChangeTo(SceneType.Main))
                levels.OnComplete.AsObservable().Take(1).Subscribe(_ => levels.ChangeTo(SceneType.Main));
        });
    }
}

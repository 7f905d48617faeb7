using Nerith.Api.DataReward;
using Nerith.Master;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;
using static Nerith.ADV.FlashVariable;
using static Nerith.General.LevelManager;

namespace Nerith.General;

// The change to the scenario scene, and the starts of quests without a battle.
public static partial class QuestUtility
{
    /// <summary>The place that is shown for a scenario without a row.</summary>
    const int UnknownPlace = 1;

    /// <summary>The answer for a scenario that starts without the popup: with voices, in the default costumes.</summary>
    public static ScenarioStartResponse PresetAnswer => new();

    /// <summary>Starts a scene that was read before, without a request to the server.</summary>
    public static void ScenarioButtonAction(int questId, Api.Mainquest.Quest? progress)
    {
        QuestKind.Current.QuestId = questId;
        CoStartQuest(progress).Subscribe();
    }

    /// <summary>Starts a scene of a map, with a request to the server after the popup.</summary>
    public static void ScenarioButtonAction(int questId, Api.Mainquest.Quest? progress, eQuestType type)
    {
        QuestKind.Current.QuestId = questId;
        CoStartQuest(progress, StoryStart(questId, type, header => OnStartRefused(header, type))).Subscribe();
    }

    /// <summary>What a locked quest says when it is pressed: which other one opens it.</summary>
    public static string WhatOpens(MMainStoryQuest row) => WhatOpens(row, MasterData.GetMMainStoryQuestAll());

    public static string WhatOpens(MEventStoryQuest row) => WhatOpens(row, MasterData.GetMEventStoryQuestAll());

    /// <summary>Starts an episode of a heroine, and comes back to the given scene.</summary>
    public static Observable<QuestStartResult> StartCharacterStoryWithAPI(
        int scenarioId, SceneType scene, Arguments? arguments = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMHeroineScenarioByScenarioId(scenarioId) is not { } row || !ValidScenario(row.ScenarioNo))
            return Error;
        var episode = 1 + MasterData.GetMHeroineScenarioAll().Where(other => other.HeroineId == row.HeroineId)
            .TakeWhile(other => other.ScenarioNo != row.ScenarioNo).Count();
        var scenario = MasterData.GetMScenario(row.ScenarioNo);
        var start = CreateScenarioData(scenario, scene, arguments, row.Name, episode, heroineId: row.HeroineId);
        return GotoScenario(start, EpisodeOffer(row), null, request);
    }

    public static Observable<QuestStartResult> StartDateScenario(int scenarioId, int datingId, MHeroine heroine,
        SceneType scene, Arguments? arguments = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMScenario(scenarioId) is not { } scenario)
            return Error;
        arguments ??= scene == SceneType.Communicate ? ReturnParametersDate() : null;
        arguments.AddCommunicateHeroineID(heroine.Id);
        var start = CreateScenarioData(scenario, scene, arguments);
        start.flashParameters![SYS_VARIABLE_NAME_DATE_ID] = $"{datingId}";
        start.flashParameters[SYS_VARIABLE_NAME_DATE_BGM_ID] = $"{(int)SoundDefine.eSoundIDs.bgm_0043_fm_date_sp01}";
        return GotoScenario(start, Offer(LoadingScenarioType.Dating, scenario), null, request);
    }

    public static Arguments ReturnParametersDate()
    {
        Arguments arguments = [];
        arguments.AddOpenScenarioList();
        arguments.AddCommunicateSubView(CommunicateUIManager.SubView.Dating);
        return arguments;
    }

    /// <summary>The three rewards of a row. Empty ones have the type 0.</summary>
    public static List<Reward> CreateRewardList(int rewardId) => [.. MasterData.GetMQuestReward(rewardId).Slots()];

    /// <summary>
    /// The popup before an episode of a heroine or a card. Other costumes can be chosen from the second time on.
    /// </summary>
    public static ScenarioStartArgument EpisodeOffer(MHeroineScenario episode) =>
        Offer(LoadingScenarioType.Chara, MasterData.GetMScenario(episode.ScenarioNo)) with
        {
            EnableCostumeChange =
                LocalUser.Instance.GetTUserScenarioInventoryByHeroineScenarioID(episode.Id) is { WatchCnt: > 0 }
        };

    /// <summary>Opens the popup before a scenario. The result is its answer.</summary>
    public static Observable<ScenarioStartResponse> AskHowToPlay(ScenarioStartArgument offer)
    {
        Loading.Instance.Hide();
        return MainCanvas.AddQuestScenarioOptionView(offer)?.Node.Get<ScenarioStartPresenter>() is { } popup
            ? popup.GetScenarioStartResponseObservalble().Take(1)
            : Observable.Return(new ScenarioStartResponse { Cancel = true });
    }

    /// <summary>
    /// Opens the popup, unless there is an answer already. The request and the change of scene follow when somebody subscribes;
    /// the result is an error if one of them fails.
    /// </summary>
    public static Observable<QuestStartResult> GotoScenario(ScenarioData start, ScenarioStartArgument offer,
        ScenarioStartResponse? answer, Observable<Unit>? request) =>
        (answer is null ? AskHowToPlay(offer) : Observable.Return(answer)).SelectMany(response =>
        {
            if (response.Cancel)
                return Observable.Return(QuestStartResult.Cancel);
            response.WriteTo(start);
            return (request ?? Observable.ReturnUnit()).Take(1)
                .Select(_ => LevelManager.Instance.ChangeTo(SceneType.ADVScenario, new() { [ScenarioData.key] = start }))
                .DefaultIfEmpty()
                .Select(static hasBegun => hasBegun ? QuestStartResult.Scenario : QuestStartResult.Error);
        });

    internal static ScenarioStartArgument Offer(LoadingScenarioType type, MScenario? scenario) =>
        new() { ScenarioType = type, EnableCostumeChange = true, QuestImageId = scenario?.PlaceImageId ?? UnknownPlace };

    internal static ScenarioStartArgument StoryOffer(
        LoadingScenarioType type, MScenario? scenario, int rewardId, Api.Mainquest.Quest? progress)
    {
        var isRead = progress is { IsCleared: > 0 };
        return Offer(type, scenario) with
        {
            Reward = CreateRewardList(rewardId), IsGetReward = isRead, EnableCostumeChange = isRead
        };
    }

    static string WhatOpens(IQuestColumns locked, IEnumerable<IStoryQuestColumns> quests) =>
        quests.FirstOrDefault(quest => quest.NextOpenQuestIdsArray.Contains(locked.Id)) is { } opener
            ? string.Format(Word.QUEST_LOCKED_BY, opener.Name)
            : Word.QUEST_LOCKED;

    static Observable<Unit> StoryStart(int questId, eQuestType type, Action<ResponseHeader> failed) =>
        API.MainquestStart(questId, type).Failed(failed).Answered(_ => PyrelleUtilities.ScenarioStart(questId, type));

    /// <summary>If the quest has closed meanwhile, only shows a dialog. Other errors are handled as usual.</summary>
    static void OnStartRefused(ResponseHeader header, eQuestType type)
    {
        if (header.ErrorCode != (int)ErrorCode.InvalidBattleStart || IsInFirstQuests)
        {
            OnError(header);
            return;
        }
        var title = type == eQuestType.EventQuest ? Word.ERROR_TITLE_EVENT_QUEST : Word.ERROR_TITLE_MAIN_QUEST;
        Dialog.ShowNotice(title, header.ErrorMsg);
    }
}

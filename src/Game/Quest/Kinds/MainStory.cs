/*
 * Runs the main story quests and remembers the map's chapter and difficulty. Start looks up the
 * quest, works out its episode number and goes to its scenario or, failing that, its battle.
 * TakeUp resumes a kept quest: it fetches the progress first, points the map at the quest and then
 * calls Start. The map's state lives in Resume, so ShowOnMap and Visit have to set it before the
 * map opens.
 */
using Nerith.Battle;
using Nerith.Master;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>The main story, on a map for each chapter, in two difficulties.</summary>
sealed class MainStory : StoryQuests
{
    public override QuestType Type => QuestType.MainQuest;

    public override BattleCategory? Category => BattleCategory.MainQuest;

    public override string Name => Word.QUEST_MAIN;

    public override eEventTypes DropCampaign => eEventTypes.MainQuestDropBonus;

    public override string OpenQuestTitle => Word.ERROR_TITLE_MAIN_QUEST;

    /// <summary>The chapter that the map shows.</summary>
    public int Chapter
    {
        get => Resume.WorldMapChapterID.Value;
        set => Resume.WorldMapChapterID.Value = value;
    }

    public override bool? IsHardMap => ShowsHardQuests;

    /// <summary>The difficulty that the player has chosen on the map.</summary>
    public bool ShowsHardQuests
    {
        get => Resume.WorldMapDifficulty.Value != 0;
        set => Resume.WorldMapDifficulty.Value = value ? 1 : 0;
    }

    /// <summary>The map as the player has left it.</summary>
    public MainQuestInfo? LastVisit
    {
        get => Resume.mainQuestInfo.Value;
        set => Resume.mainQuestInfo.Value = value;
    }

    protected override string[] MapArguments => [DATA_KEY_MAIN_QUEST];

    /// <summary>
    /// An id without a row counts as not hard.
    /// </summary>
    public override bool IsHard(int questId) => MasterData.GetMMainStoryQuest(questId) is { IsHard: 1 };

    /// <summary>
    /// Pictures are numbered one below the chapter id: chapter 1 has "Cp0", chapter 4 has "Cp3".
    /// </summary>
    public override string ChapterPicture(int chapterId) => $"Cp{chapterId - 1}";

    public override void Arrive(QuestArrival arrival) => QuestArrival.WhenOpen<QuestSelectView>(
        arrival.Portal.AddMainQuestView(), map => arrival.ShowQuest(map.DirectOpenQuestInfo));

    /// <summary>
    /// In the first quests a preset answer goes along to the scenario; otherwise null is passed.
    /// </summary>
    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, record, SceneType.Quest, answer: IsInFirstQuests ? PresetAnswer : null, request: request);

    public Observable<QuestStartResult> Start(int questId, Api.Mainquest.Quest? record, SceneType scene,
        Arguments? arguments = null, ScenarioStartResponse? answer = null, Observable<Unit>? request = null)
    {
        if (MasterData.GetMMainStoryQuest(questId) is not { } quest)
            return Error;
        Current = this;
        QuestId = questId;
        var chapter = quest.MainStoryChapterId.ToInt(0);
        // Counts the chapter's rows with a scenario that stand before this quest, plus one, so the
        // order of the table matters. With the rows story, battle, story, the first is episode 1,
        // and the battle and the second story are both episode 2, because the battle adds nothing
        // to the count.
        var episode = 1 + MasterData.Tables.Story().Quests.Where(row => row.MainStoryChapterId == quest.MainStoryChapterId)
            .TakeWhile(row => row.QuestNo != quest.QuestNo).Count(row => row.ScenarioId != 0);
        var scenario = MasterData.GetMScenario(quest.ScenarioId);
        var start = CreateScenarioData(scenario, scene, arguments ?? ReturnTo(scene),
            quest.Name, episode, MasterData.GetMMainStoryChapter(chapter)?.Name, chapter);
        // The quest scene reports the end of the story.
        start.KeepsBookmark = scene == SceneType.Quest && IsOnlyRead(questId);
        // The scenario is tried first, and a battle starts only when there is no valid one. The
        // answer and the request are used on this path alone.
        if (ValidScenario(quest.ScenarioId))
            return GotoScenario(start, StoryOffer(LoadingScenarioType.Main, scenario, quest.MainStoryRewardId, record),
                answer, request);
        if (!ValidBattle(quest.BattleId))
            return Error;
        // Unlike the story path, which hands the record to the offer, a battle keeps it in the
        // cache beside the quest.
        Cache.QuestData.Set(quest, record);
        ChooseBattle(quest.BattleId);
        // After the tutorial's battle the map is to continue the tutorial, so the step is added to
        // the arguments for the way back. Without such arguments nothing is added.
        if (Tutorial.Utility.IsTutorialBattle(chapter, episode))
            start.returnParameters?.AddWorldMapTutorial(Tutorial.WorldMapTop.ToMain);
        return GotoBattle(start, quest.BattleId);
    }

    public override IEnumerator<Wait> TakeUp(Api.Myhome.ResponseGet kept, Action<QuestStartResult> started)
    {
        Api.Mainquest.Quest? record = null;
        // The wait ends after the callback has run, so the record is filled in before Start is
        // called below. The normal list is searched before the hard one, and the record stays null
        // when neither has the quest.
        yield return Wait.For(API.QuestGet().Do(request =>
        {
            User.UpdateQuest(request.Response);
            record = request.Response.MainQuestNormalProgressList.Concat(request.Response.MainQuestHardProgressList)
                .FirstOrDefault(quest => quest.QuestId == kept.QuestId);
        }));
        // Sets chapter and difficulty as well, so that the way back from the quest leads to the
        // map it belongs to.
        ShowOnMap(kept.QuestId);
        yield return Wait.For(Start(kept.QuestId, record, SceneType.Quest).Do(result => started(result)));
    }

    public override void Visit(int option)
    {
        // Zero or less means no chapter was asked for, and the map opens where the player left it;
        // 3 opens chapter 3.
        if (option > 0)
            Chapter = option;
        MissionUtility.GoToQuests(DATA_KEY_MAIN_QUEST);
    }

    protected override IStoryQuestColumns? RowOf(int questId) => MasterData.GetMMainStoryQuest(questId);

    protected override RequestObject<Api.Story.ResponseEnd> Terminate() => API.MainquestTerminate();

    /// <summary>Chooses a quest, and makes the map open in its chapter and difficulty.</summary>
    public void ShowOnMap(int questId)
    {
        // Chosen even when the quest has no row; chapter and difficulty then stay as they were.
        QuestId = questId;
        if (MasterData.GetMMainStoryQuest(questId) is not { } quest)
            return;
        Chapter = quest.MainStoryChapterId.ToInt(0);
        ShowsHardQuests = quest.IsHard != 0;
    }
}

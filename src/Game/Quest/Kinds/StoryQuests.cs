using Google.Protobuf;
using Nerith.Battle;
using Nerith.Master;
using Nerith.Networking;
using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Quests;

/// <summary>What the main story and the stories of events share: the server has one set of calls for both.</summary>
abstract class StoryQuests : QuestKind
{
    public override bool IsRepeatable => true;

    public override int? StaminaAgain => RowOf(QuestId)?.NeedStamina;

    public override bool IsOnlyRead(int questId) => RowOf(questId) is { BattleId: 0 };

    public override int ScenarioOf(int questId) => RowOf(questId)?.ScenarioId ?? 0;

    public override string Describe(Api.Myhome.ResponseGet kept) => $"{Name}\n{RowOf(kept.QuestId)?.Name}";

    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) =>
        Terminate().Answered(_ => PyrelleUtilities.QuestTerminate(kept.QuestId, Story));

    /// <summary>
    /// A new player's first battle is always the preset one, whatever the server sends.
    /// </summary>
    public override Observable<BattleData> Fetch(int battleId, int deckNo, int retryFlag) => BattleDataProvider.Start(
        () => API.MainQuestBattleStart(QuestId, battleId, deckNo, ChosenParty.AssistCode, retryFlag, Story),
        StartRefusal.OfQuest(battleId, deckNo, Terminate), battleId, deckNo, start =>
        {
            User.UpdateStamina(start.UserData?.Stamina);
            if (TutorialFlag.Instance.IsNotFlag(TutorialDefine.eTutorialIds.FIRST_BATTLE_CLEAR_2))
                return PresetBattle.Create(MasterData.Tables, start.BattleSeed);
            if (retryFlag == 0)
                PyrelleUtilities.QuestStart(QuestId, battleId, deckNo, Story, ChosenParty.AssistCode, start.FriendData);
            return BattleDataProvider.Build(start);
        });

    public override IReport End(BattleEndType end, BattleData battle) => API.MainQuestBattleEnd(
        (int)end, battle.deckNo, battle.seed, Story, battle.GetMissionResult(MasterData.Tables).ToMissionResult());

    public override Observable<IMessage?> Repeat(SentCall report) => Repeat(report, Api.Story.ResponseEnd.Parser);

    public override IEnumerator<Wait> ShowResult(ResultPresenter results)
    {
        var cleared = results.Battle.GetMissionResult(MasterData.Tables);
        return results.AfterReport<Api.Story.ResponseEnd>(answer =>
        {
            var medals = ResultPresenter.GetEventMedalDropList(answer.UserData, results.Battle.battleId, skipNum: 1);
            PyrelleUtilities.QuestComplete((int)results.EndType, Story, answer);
            return results.ShowSpoils(answer, cleared, medals);
        });
    }

    public override IEnumerator<Wait> AfterDefeat(BattleManager battle)
    {
        const int Lost = (int)BattleEndType.Lose;
        var lost = battle.Context.BattleData;
        return battle.ShowAdviceAfter(API.MainQuestBattleEnd(Lost, lost.deckNo, lost.seed, Story, null).Answered(end =>
        {
            PyrelleUtilities.QuestComplete(Lost, Story, end);
            TakeAnswer(end.UserData, end.MissionList);
        }));
    }

    public override void Skip(QuestSkip skip) =>
        QuestSkipManager.Send(API.BattleSkip(skip.DeckNo, Story, skip.QuestId, skip.BattleId, skip.Count), response =>
        {
            PyrelleUtilities.QuestSkip(skip.QuestId, skip.BattleId, skip.Count, Story, response);
            skip.Show(response);
            skip.Actions?.UpdateEventPoint?.Invoke();
        });

    protected abstract IStoryQuestColumns? RowOf(int questId);

    protected abstract RequestObject<Api.Story.ResponseEnd> Terminate();
}

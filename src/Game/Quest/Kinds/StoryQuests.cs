using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.Quests;

/// <summary>What the main story and the stories of events share: the server has one set of calls for both.</summary>
abstract class StoryQuests : QuestKind
{
    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) =>
        Terminate().Answered(_ => PyrelleUtilities.QuestTerminate(kept.QuestId, Story));

    public override Observable<Unit> Close(int deckNo, Action<ResponseHeader>? failed) => Send(Terminate(), failed);

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => results.EndStory(Story);

    public override void Skip(QuestSkip skip) =>
        QuestSkipManager.Send(API.BattleSkip(skip.DeckNo, Story, skip.QuestId, skip.BattleId, skip.Count), response =>
        {
            PyrelleUtilities.QuestSkip(skip.QuestId, skip.BattleId, skip.Count, Story, response);
            skip.Show(response);
            skip.Actions?.UpdateEventPoint?.Invoke();
        });

    protected abstract RequestObject<Api.Story.ResponseEnd> Terminate();

    protected override Observable<Unit> ReportDefeat(int deckNo, int seed)
    {
        const int Lost = (int)BattleEndType.Lose;
        return API.MainQuestBattleEnd(Lost, deckNo, seed, Story, null).Answered(end =>
        {
            PyrelleUtilities.QuestComplete(Lost, Story, end);
            TakeDefeat(end.UserData, end.MissionList);
        });
    }
}

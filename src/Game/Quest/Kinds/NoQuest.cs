using Google.Protobuf;
using Nerith.Battle;
using Nerith.Networking;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;

namespace Nerith.Quests;

/// <summary>
/// What is only read, and battles that belong to no quest. Such a battle starts like those of the main story, and the
/// server isn't told how it ends.
/// </summary>
class NoQuest : QuestKind
{
    public override QuestType Type => QuestType.None;

    public override BattleCategory? Category => null;

    public override string Name => "";

    protected override string[] MapArguments => [];

    public override void Arrive(QuestArrival arrival) => QuestArrival.HideLoading();

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Observable.Return(QuestStartResult.None);

    public override Observable<BattleData> Fetch(int battleId, int deckNo, int retryFlag) =>
        MainStory.Fetch(battleId, deckNo, retryFlag);

    public override IReport? End(BattleEndType end, BattleData battle) => null;

    public override Observable<IMessage?> Repeat(SentCall report) => Observable.Empty<IMessage?>();

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => ResultPresenter.Leave();

    public override IEnumerator<Wait> AfterDefeat(BattleManager battle) => battle.ShowAdviceAfter(Observable.ReturnUnit());

    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) => Observable.ReturnUnit();
}

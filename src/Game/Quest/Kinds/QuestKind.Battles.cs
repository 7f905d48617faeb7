using Google.Protobuf;
using Nerith.Api;
using Nerith.Api.DataReward;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.QuestUtility;

namespace Nerith.Quests;

// The battles of a kind, from their start to what follows them, in this order.
public abstract partial class QuestKind
{
    /// <summary>How its battles are fought.</summary>
    public virtual BattleType Battle => BattleType.Normal;

    /// <summary>The title of the message that another quest is still open.</summary>
    public virtual string OpenQuestTitle => "";

    /// <summary>What giving up asks; null for the usual words.</summary>
    public virtual string? RetireQuestion => null;

    /// <summary>What a battle has cost, and does not give back to whoever gives it up; empty for nothing.</summary>
    public virtual string Stake => Word.RETRY_STAKE_STAMINA;

    /// <summary>The stamina for another run of the quest. Null if its row is missing, or if this kind needs none.</summary>
    public virtual int? StaminaAgain => null;

    /// <summary>The turn in which a kept battle would go on; 0 if it begins anew.</summary>
    public virtual int StoredTurn => StoredMoves.Read() is { Journal: { Moves: [_, ..] } journal } stored && stored.Kind == Type
        ? journal.Turn
        : 0;

    /// <summary>What the player reads if a battle that the server has kept cannot go on.</summary>
    public virtual (string Title, string Text) LostBattle => (Word.RETRY_TITLE, Word.RETRY_CANCEL);

    /// <summary>What the player reads of a victory's reward if the game has ended before the results.</summary>
    public virtual string RewardNote => Word.VICTORY_PAID;

    /// <summary>Has the server start the battle.</summary>
    /// <param name="retryFlag">1 if the server has kept the battle from an earlier start.</param>
    public abstract Observable<BattleData> Fetch(int battleId, int deckNo, int retryFlag);

    /// <summary>Adds to a battle from the server what the map has stored of it: its title and missions.</summary>
    public virtual void Complete(BattleData battle, BattleData? stored)
    {
        battle.questData = stored?.questData ?? new() { QuestNo = "", Title = "" };
        battle.missionDatas = stored?.missionDatas ?? [];
        // A battle that was started from elsewhere has none stored.
        if (battle.missionDatas.Length == 0)
            battle.missionDatas =
                [.. GetBattleMission(battle.battleId).Select(static mission => new Battle.MissionData(mission))];
    }

    /// <summary>Shows how a wave begins.</summary>
    public virtual IEnumerator<Wait> ShowBanner(BattleManager battle, WaveOpens opening) => battle.ShowWaveBanner(opening);

    /// <summary>What a battle's menu calls the quest.</summary>
    public virtual string HeadingOf(QuestData quest) =>
        // Some quests have their name in place of a number, and the name is also shown below. Of a battle that was begun on
        // another device, neither is known.
        quest.QuestNo == quest.Title ? Name : quest.QuestNo ?? "";

    /// <summary>
    /// Makes the report of a victory, or of a match of any outcome; null for a battle whose end the server isn't told.
    /// </summary>
    public abstract IReport? End(BattleEndType end, BattleData battle);

    /// <summary>
    /// Sends a report once more that the last session may have sent. Delivers the answer, or null if the server has booked
    /// the battle before and no longer knows its answer. Completes without a value if the server refuses the report, and
    /// ends in a <see cref="ResStatusException"/> if it refuses the call for another reason.
    /// </summary>
    public abstract Observable<IMessage?> Repeat(SentCall report);

    /// <summary>What a battle has brought by the server's answer to its report, each kind of thing once.</summary>
    public virtual IEnumerable<Reward> RewardsIn(IMessage answer) => answer is not IVictoryAnswer end ? [] :
        from reward in (end.BattleResult?.ResultList?.DisplayList ?? []).Select(static drop => drop.ResultData)
            .Concat(end.FirstResultList).Concat(end.HeroineRewardList)
        where reward is not null
        group reward by (reward.RewardType, reward.RewardId) into same
        select new Reward(same.First()) { Quantity = same.Sum(static reward => reward.Quantity) };

    /// <summary>
    /// Shows what a victory, or a match of any outcome, has brought. The server's answer to the report of
    /// <see cref="End"/> tells it.
    /// </summary>
    public abstract IEnumerator<Wait> ShowResult(ResultPresenter results);

    /// <summary>What follows the banner of a defeat: its report, and where the player goes.</summary>
    public abstract IEnumerator<Wait> AfterDefeat(BattleManager battle);

    /// <summary>Fights the last battle once more.</summary>
    public virtual void FightAgain() => RetryBattle();

    /// <summary>Names a battle that the server has kept, in the question whether to go on.</summary>
    public virtual string Describe(Api.Myhome.ResponseGet kept) => Name;

    /// <summary>Takes up a battle that the server has kept.</summary>
    public virtual IEnumerator<Wait> TakeUp(Api.Myhome.ResponseGet kept, Action<QuestStartResult> started)
    {
        yield return Wait.For(StartAgain(kept).Do(result => started(result)));
    }

    /// <summary>Gives up a battle that the server has kept.</summary>
    public abstract Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept);

    protected static Observable<IMessage?> Repeat<T>(SentCall report, MessageParser<T> parser) where T : IMessage<T> =>
        Observable.Create<IMessage?>(observer => new RequestObject<T>(report, parser).Failed(header =>
        {
            var code = (ErrorCode)header.ErrorCode;
            if (code == ErrorCode.RequestParameterIsIncomplete)
                observer.OnNext(null);
            observer.OnCompleted(code is ErrorCode.RequestParameterIsIncomplete or ErrorCode.BattleDataNotFound
                or ErrorCode.InvalidBattleEnd ? Result.Success : Result.Failure(new ResStatusException(header)));
        }).Subscribe(answered =>
        {
            observer.OnNext(answered.Response);
            observer.OnCompleted();
        }));

    /// <summary>Chooses the battle that the next battle scene shows.</summary>
    protected void ChooseBattle(int battleId)
    {
        StoredBattle.Choose(Battle, battleId);
        NoteOffers();
    }

    /// <summary>
    /// Deletes the data of the last battle, which remain if the game was closed during the results. A resumed battle needs
    /// them.
    /// </summary>
    protected static void ForgetFormerBattle()
    {
        if (!StoredBattle.IsResumed)
            StoredBattle.Describe(null);
    }

    /// <summary>Starts a kept battle anew.</summary>
    protected virtual Observable<QuestStartResult> StartAgain(Api.Myhome.ResponseGet kept)
    {
        QuestId = kept.QuestId;
        return Start(record: null, request: null);
    }

    protected static void TakeAnswer(Api.User.UserData? user, IEnumerable<Api.DataUserMission.MissionData> missions)
    {
        if (user is not null)
            User.UpdateUser(user);
        Achievement.Instance.AddMission(missions);
    }
}

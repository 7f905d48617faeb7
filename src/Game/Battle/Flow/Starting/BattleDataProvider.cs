using Google.Protobuf;
using Nerith.Api;
using Nerith.Api.DataUserBattle;
using Nerith.Networking;
using Nerith.Quests;
using DeckMember = Nerith.Api.DataUserBattle.BattleCharacter;

namespace Nerith.Battle;

/// <summary>
/// Gets a battle from the server. The kind of quest says what it asks for and what the answer means; here is what all kinds share.
/// </summary>
public sealed class BattleDataProvider : IBattleDataProvider
{
    const int DebugSeed = 1;

    static ResumeSettings Resume => ResumeSettings.Instance;

    public Observable<BattleData> Get(BattleContext battle) => battle.Kind.Fetch(battle.BattleId, battle.DeckId, battle.RetryFlag);

    public Observable<BattleData> GetData(int battleId, int deckNo, int retryFlag, bool isDebug) =>
        isDebug ? DebugBattleStart(battleId, deckNo) : QuestKind.Current.Fetch(battleId, deckNo, retryFlag);

    /// <summary>
    /// Asks the server to start a battle, and builds it from the answer. If the server refuses, the player is told and led to another
    /// scene, and the stream fails with a <see cref="ResStatusException"/>.
    /// </summary>
    /// <param name="battleId">0 for a battle without a row of its own.</param>
    internal static Observable<BattleData> Start<T>(
        Func<RequestObject<T>> request, StartRefusal refusal, int battleId, int deckNo, Func<T, BattleData> build)
        where T : IMessage<T> => Observable.Create<BattleData>(observer => request()
            .Failed(header => Routine.Start(refusal.Settle(header))
                .WhenEnded(() => observer.OnCompleted(new ResStatusException(header))))
            .Subscribe(answered =>
            {
                var data = build(answered.Response);
                data.battleId = battleId;
                data.deckNo = deckNo;
                observer.OnNext(data);
                observer.OnCompleted();
            }));

    /// <summary>Builds the battle of a quest.</summary>
    internal static BattleData Build(IStartAnswer start) =>
        Build(start.BattleSeed, start.BattleDeck!, start.WaveList, start.FriendData);

    /// <summary>Builds both sides of a battle against enemies.</summary>
    /// <param name="damage">The HP that each enemy has already lost.</param>
    internal static BattleData Build(int seed, BattleDeck deck, IEnumerable<Wave> waves, DeckMember? assist = null, int damage = 0)
    {
        var builder = Builder(seed);
        return new BattleData
        {
            seed = seed,
            friends = builder.CreateCharacterStatuses(deck),
            waveDatas = builder.CreateWaveDatas(waves, damage),
            assist = builder.CreateAssist(assist)
        };
    }

    internal static BattleBuilder Builder(int seed) => new(MasterData.Tables, seed)
    {
        Skipped = static reason => Log.Warn(reason),
        IsRaid = QuestKind.Current.Battle == BattleType.Raid,
        DebugBackgroundId = Resume.DebugBattleBackgroundId.Value
    };

    static Observable<BattleData> DebugBattleStart(int battleId, int deckNo) => Start(
        () => API.DebugBattleStart(battleId, Resume.DebugDeckId.Value),
        StartRefusal.OfQuest(battleId, deckNo, API.MainquestTerminate), battleId, deckNo,
        start => Build(DebugSeed, start.BattleDeck, start.WaveList));
}

/// <summary>The source of a battle's data.</summary>
public interface IBattleDataProvider
{
    Observable<BattleData> Get(BattleContext battle);
}

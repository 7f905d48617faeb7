using Google.Protobuf;
using Nerith.Api.DataUserBattle;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.Tutorial;
using Nerith.UI;
using DeckMember = Nerith.Api.DataUserBattle.BattleCharacter;

namespace Nerith.Battle;

/// <summary>
/// Asks the server to start a battle, and builds the units from the answer. If the server refuses, the player is told and
/// led to another scene, and the stream fails with a <see cref="ResStatusException"/>.
/// </summary>
public sealed class BattleDataProvider : IBattleDataProvider
{
    const int TowerMusicId = 1004, DebugSeed = 1;
    const string TowerBackground = "Bmap_18_B";

    static eQuestType StoryType => QuestKind.Current.Story;

    static ResumeSettings Resume => ResumeSettings.Instance;

    public Observable<BattleData> Get(BattleContext battle) =>
        battle.Kind.Fetch(this, battle.BattleId, battle.DeckId, battle.RetryFlag);

    public Observable<BattleData> GetData(int battleId, int deckNo, int retryFlag, bool isDebug) =>
        isDebug ? DebugBattleStart(battleId, deckNo) : QuestKind.Current.Fetch(this, battleId, deckNo, retryFlag);

    /// <summary>
    /// Starts a battle of the story or of an event. A new player's first battle is always the preset one, whatever the
    /// server sends.
    /// </summary>
    public Observable<BattleData> MainQuestBattleStart(int battleId, int deckNo, int retryFlag) => Start(
        () => API.MainQuestBattleStart(
            QuestKind.Current.QuestId, battleId, deckNo, ChosenParty.AssistCode, retryFlag, StoryType),
        StartRefusal.OfQuest(battleId, deckNo), battleId, deckNo, start =>
        {
            LocalUser.Instance.UpdateStamina(start.UserData?.Stamina);
            if (TutorialFlag.Instance.IsNotFlag(TutorialDefine.eTutorialIds.FIRST_BATTLE_CLEAR_2))
                return PresetBattle.Create(MasterData.Tables, start.BattleSeed);
            if (retryFlag == 0)
                PyrelleUtilities.QuestStart(
                    QuestKind.Current.QuestId, battleId, deckNo, StoryType, ChosenParty.AssistCode, start.FriendData);
            return Build(start.BattleSeed, start.BattleDeck, start.WaveList, start.FriendData);
        });

    public Observable<BattleData> DungeonBattleStart(int battleId, int deckNo, int retryFlag) => Start(
        () => API.DungeonStart(QuestKind.Dungeons.QuestId, battleId, deckNo, ChosenParty.AssistCode, retryFlag),
        StartRefusal.OfQuest(battleId, deckNo), battleId, deckNo, start =>
        {
            LocalUser.Instance.UpdateStamina(start.UserData?.Stamina);
            if (retryFlag == 0)
                PyrelleUtilities.DungeonStart(
                    QuestKind.Dungeons.QuestId, battleId, deckNo, ChosenParty.AssistCode, start.FriendData);
            return Build(start.BattleSeed, start.BattleDeck, start.WaveList, start.FriendData);
        });

    public Observable<BattleData> GetTowerData(int towerId, int hierarchy, int battleId, int deckNo, int retryFlag) => Start(
        () => API.TowerStart(towerId, hierarchy, deckNo, CharaMenuUtility.DeckPower(deckNo), ChosenParty.AssistCode, retryFlag),
        StartRefusal.OfQuest(battleId, deckNo), battleId, deckNo, start =>
        {
            LocalUser.Instance.UpdateStamina(start.UserData?.Stamina);
            PyrelleUtilities.TowerStart(towerId, hierarchy, deckNo, ChosenParty.AssistCode, start.FriendData);
            var data = Build(start.BattleSeed, start.BattleDeck, start.WaveList, start.FriendData);
            data.questData = new() { QuestNo = $"{Word.TOWER} {hierarchy}階", Title = "" };
            foreach (var wave in data.waveDatas)
            {
                wave.bgmName = MasterData.GetMBattleBgmView(TowerMusicId)?.Name;
                wave.backgroundName = TowerBackground;
            }
            return data;
        });

    public Observable<BattleData> GetPvPData(int deckNo, int retryFlag) => Start(
        () => API.PvPStart(Matches.IsInEvent, Matches.Rival, deckNo, retryFlag, Matches.AttackPower, Matches.DefensePower),
        StartRefusal.OfMatch(deckNo), battleId: 0, deckNo, start =>
        {
            Matches.Meet(start.UserName, start.Rank);
            if (retryFlag == 0)
                PyrelleUtilities.PvPStart(Matches.IsInEvent, deckNo, Matches.Rival, start);
            var builder = Builder(start.BattleSeed);
            return new BattleData
            {
                seed = start.BattleSeed,
                friends = builder.CreateCharacterStatuses(start.BattleDeck),
                waveDatas = builder.CreatePvPWaveData(start.RivalDeck)
            };
        });

    /// <summary>
    /// Starts a raid. The id 0 looks for a new one. In a raid that is joined, the boss has already lost the HP that others
    /// have taken.
    /// </summary>
    public Observable<BattleData> GetRaidData(int userRaidBattleID, int deckNo, int retry, string discovererFollowCode)
    {
        var power = CharaMenuUtility.DeckPower(deckNo);
        var raid = userRaidBattleID == 0
            ? Start(() => API.RaidEncounter(ChosenParty.AssistCode, QuestKind.Raid.Difficulty, deckNo, power, retry: false),
                StartRefusal.OfRaid, battleId: 0, deckNo, start =>
                {
                    LocalUser.Instance.UpdateStamina(start.UserData?.Stamina);
                    return Build(start.BattleSeed, start.BattleDeck, start.WaveList);
                })
            : Start(() => API.RaidStart(
                    ChosenParty.AssistCode, userRaidBattleID, deckNo, power, retry == 1, discovererFollowCode),
                StartRefusal.OfRaid, battleId: 0, deckNo, start =>
                {
                    var damage = start.RaidDataList
                        .FirstOrDefault(each => each.UserRaidBattleId == userRaidBattleID)?.TotalDamage ?? 0;
                    LocalUser.Instance.UpdateStamina(start.UserData?.Stamina);
                    DebugLog.Log(LogMode.Battle, $"InitialDamage: {damage}");
                    return Build(start.BattleSeed, start.BattleDeck, start.WaveList, assist: null, damage);
                });
        return raid.Do(data => data.discovererFollowCode = discovererFollowCode);
    }

    static Observable<BattleData> DebugBattleStart(int battleId, int deckNo) => Start(
        () => API.DebugBattleStart(battleId, Resume.DebugDeckId.Value), StartRefusal.OfQuest(battleId, deckNo), battleId, deckNo,
        start => Build(DebugSeed, start.BattleDeck, start.WaveList));

    static Observable<BattleData> Start<T>(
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

    static BattleBuilder Builder(int seed) => new(MasterData.Tables, seed)
    {
        Skipped = static reason => Log.Warn(reason),
        IsRaid = QuestKind.Current.Battle == BattleType.Raid,
        DebugBackgroundId = Resume.DebugBattleBackgroundId.Value
    };

    static BattleData Build(int seed, BattleDeck deck, IEnumerable<Wave> waves, DeckMember? assist = null, int damage = 0)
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
}

/// <summary>The source of a battle's data.</summary>
public interface IBattleDataProvider
{
    Observable<BattleData> Get(BattleContext battle);
}

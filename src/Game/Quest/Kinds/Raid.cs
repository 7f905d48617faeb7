using Google.Protobuf;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>A boss that many players fight, each in their own battles. Only these go on in the turn that was stored.</summary>
sealed class Raid : QuestKind
{
    public override QuestType Type => QuestType.Tarsk;

    public override BattleCategory? Category => BattleCategory.Raid;

    public override BattleType Battle => BattleType.Raid;

    public override string Name => Word.RAID;

    public override eSoundIDs Music => eSoundIDs.bgm_0016_ev_19;

    /// <summary>The other players fight the same boss themselves.</summary>
    public override bool TakesAssist => false;

    public override (string Title, string Text) LostBattle => (Word.RAID_TERM_END, Word.RAID_TERM_END_MESSAGE);

    /// <summary>It waits until the player collects it.</summary>
    public override string RewardNote => Word.VICTORY_REWARD_WAITS;

    public override int QuestId
    {
        get => Resume.UserRaidBattleID.Value;
        set => Resume.UserRaidBattleID.Value = value;
    }

    /// <summary>The level of the boss.</summary>
    public int Difficulty
    {
        get => Resume.RaidBattleDifficulty.Value;
        private set => Resume.RaidBattleDifficulty.Value = value;
    }

    /// <summary>The follow code of the player who has found the boss.</summary>
    public string Discoverer
    {
        get => Resume.DiscovererFollowCode.Value;
        private set => Resume.DiscovererFollowCode.Value = value;
    }

    protected override string[] MapArguments => [DATA_KEY_TARSK];

    public override int? StaminaAgain => 0;

    public override int StoredTurn => StoredBattle.Data?.currentTurnNum ?? 0;

    public override string HeadingOf(QuestData quest) => Name;

    public override string ChapterPicture(int chapterId) => "M1";

    /// <summary>Chooses a boss for the party screen.</summary>
    /// <param name="raid">Null if the player is to find the boss, which nobody fights yet.</param>
    public void Choose(MRaidBattle boss, Api.DataRaid.RaidData? raid)
    {
        Current = this;
        QuestId = raid?.UserRaidBattleId ?? 0;
        Difficulty = boss.Difficulty;
        Discoverer = raid?.FollowCode ?? "";
    }

    public override void Arrive(QuestArrival arrival) =>
        TransitionTarskGrell(QuestArrival.HideLoading, isFromBattle: arrival.Arguments.BattleResult() != 0);

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, Discoverer, SceneType.Quest);

    /// <summary>Starts a battle against a boss. The id 0 finds a new one.</summary>
    public Observable<QuestStartResult> Start(int raidId, string discoverer, SceneType scene, Arguments? arguments = null)
    {
        if (raidId < 0)
            return Error;
        Cache.QuestData.Reset();
        Current = this;
        ChooseBattle(raidId);
        Discoverer = discoverer;
        ForgetFormerBattle();
        return GotoBattle(StartData(null, scene, arguments), raidId);
    }

    /// <summary>Plays a scene of the event.</summary>
    public Observable<QuestStartResult> StartStory(int scenarioId, SceneType scene, Arguments? arguments = null,
        ScenarioStartResponse? answer = null, Observable<Unit>? request = null)
    {
        var scenario = MasterData.GetMScenario(scenarioId);
        return GotoScenario(
            StartData(scenario, scene, arguments), Offer(LoadingScenarioType.Event, scenario), answer, request);
    }

    public override IEnumerator<Wait> TakeUp(Api.Myhome.ResponseGet kept, Action<QuestStartResult> started)
    {
        if (QuestId == 0)
            yield return Wait.For(API.RaidGet().Do(request => Find(request.Response, kept.RaidFollowCode)));
        if (QuestId != 0)
            yield return Wait.For(base.TakeUp(kept, started));
    }

    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) => API.RaidEnd(
        (int)BattleEndType.Lose, damage: 0, kept.BattleDeckNo, kept.RaidFollowCode, seed: 0).AsUnitObservable();

    /// <summary>
    /// The id 0 looks for a new boss. One whom others fight has already lost the HP that they have taken.
    /// </summary>
    public override Observable<BattleData> Fetch(int battleId, int deckNo, int retryFlag)
    {
        var (power, discoverer) = (CharaMenuUtility.DeckPower(deckNo), Discoverer);
        var battle = battleId == 0
            ? BattleDataProvider.Start(
                () => API.RaidEncounter(ChosenParty.AssistCode, Difficulty, deckNo, power, retry: false),
                StartRefusal.OfRaid, battleId: 0, deckNo, start =>
                {
                    User.UpdateStamina(start.UserData?.Stamina);
                    return BattleDataProvider.Build(start.BattleSeed, start.BattleDeck, start.WaveList);
                })
            : BattleDataProvider.Start(
                () => API.RaidStart(ChosenParty.AssistCode, battleId, deckNo, power, retryFlag == 1, discoverer),
                StartRefusal.OfRaid, battleId: 0, deckNo, start =>
                {
                    var damage = start.RaidDataList.FirstOrDefault(raid => raid.UserRaidBattleId == battleId)?.TotalDamage ?? 0;
                    User.UpdateStamina(start.UserData?.Stamina);
                    DebugLog.Log(LogMode.Battle, $"InitialDamage: {damage}");
                    return BattleDataProvider.Build(start.BattleSeed, start.BattleDeck, start.WaveList, assist: null, damage);
                });
        return battle.Do(data => data.discovererFollowCode = discoverer);
    }

    /// <summary>Goes on in the stored turn, if there is one.</summary>
    public override void Complete(BattleData battle, BattleData? stored)
    {
        if (stored is not { currentWaveNum: > 0, currentTurnNum: > 0 })
            return;
        battle.questData = stored.questData;
        battle.missionDatas = stored.missionDatas;
        battle.totalDamage = stored.totalDamage;
        // The battle's loop will increase both by 1.
        battle.currentWaveNum = Math.Min(stored.currentWaveNum, battle.waveDatas.Length) - 1;
        battle.currentTurnNum = stored.currentTurnNum - 1;
        battle.ApplyCharaState(stored);
    }

    public override IReport End(BattleEndType end, BattleData battle) =>
        API.RaidEnd((int)end, battle.raidDamage, battle.deckNo, battle.discovererFollowCode, battle.seed);

    public override Observable<IMessage?> Repeat(SentCall report) => Repeat(report, Api.Raid.ResponseEndBattle.Parser);

    /// <summary>Leaves as soon as the server knows, because the event's own screens show the result.</summary>
    public override IEnumerator<Wait> ShowResult(ResultPresenter results) =>
        results.AfterReport<Api.Raid.ResponseEndBattle>(static _ => ResultPresenter.Leave());

    public override void FightAgain() => LevelManager.Instance.ChangeTo(SceneType.Battle);

    public override IEnumerator<Wait> AfterDefeat(BattleManager battle)
    {
        battle.LeaveRaid();
        yield break;
    }

    public override (IEnumerable<int> EnemyIds, int? PlaceImageId) Opponents(QuestEnemyPresenter.Context quest)
    {
        var raid = MasterData.GetMRaidBattle(quest.BattleId);
        var bosses = (raid?.RaidBattleEnemyIdsArray ?? []).Select(MasterData.GetMRaidBattleEnemy).OfType<MRaidBattleEnemy>();
        return (bosses.Select(static boss => boss.BattleEnemyId), raid?.PlaceImageId);
    }

    public override void Visit(int option)
    {
        if (!MissionUtility.IsAvailablePvP_Tarsk())
            return;
        EventId = option;
        MissionUtility.GoToQuests(NEED_API_KEY, DATA_KEY_TARSK, SKIP_PLAY_BGM_KEY);
    }

    protected override Observable<QuestStartResult> StartAgain(Api.Myhome.ResponseGet kept) =>
        Start(QuestId, kept.RaidFollowCode, SceneType.Quest);

    ScenarioData StartData(MScenario? scenario, SceneType scene, Arguments? arguments) => CreateScenarioData(
        scenario, scene, arguments ?? ReturnTo(scene), scenario?.Name, episodeNo: 1, MasterData.GetMEvent(EventId)?.Name);

    /// <summary>
    /// Looks up the id and difficulty of the raid, which are not stored if the player has just found it or joined it on
    /// another device.
    /// </summary>
    void Find(Api.Raid.ResponseGet raids, string followCode)
    {
        if (raids.RaidDataList.FirstOrDefault(raid => raid.FollowCode == followCode) is not { } joined)
            return;
        QuestId = joined.UserRaidBattleId;
        Difficulty = MasterData.GetMRaidBattle(joined.RaidBattleId)?.Difficulty ?? 0;
    }
}

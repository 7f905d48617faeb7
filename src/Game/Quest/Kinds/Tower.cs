using Google.Protobuf;
using Nerith.Api.DataReward;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>A tower, whose floors are fought in their order.</summary>
sealed class Tower : QuestKind
{
    const int ForceQuit = (int)BattleEndType.ForceQuit, MusicId = 1004;
    const string Background = "Bmap_18_B";

    public override QuestType Type => QuestType.Tower;

    public override BattleCategory? Category => BattleCategory.Tower;

    public override BattleType Battle => BattleType.Tower;

    public override string Name => Word.TOWER;

    public override eSoundIDs Music => eSoundIDs.bgm_0025_fm_ura03;

    public override string NumberWord => "FLOOR";

    public override int QuestId
    {
        get => Resume.TowerQuestID.Value;
        set => Resume.TowerQuestID.Value = value;
    }

    /// <summary>The number of the chosen floor.</summary>
    public int Floor => Resume.TowerHierarchy.Value;

    protected override string[] MapArguments => [DATA_KEY_TOWER, SKIP_PLAY_BGM_KEY];

    /// <summary>Chooses a floor for the party screen, and deletes the battle of a quest that was looked at before.</summary>
    public void Choose(int floorId)
    {
        Current = this;
        QuestId = floorId;
        StoredBattle.Choose(Battle, id: 0);
        StoredBattle.Describe(null);
    }

    public override void Arrive(QuestArrival arrival) =>
        QuestArrival.WhenOpen<UIView>(arrival.Portal.AddTowerFloorSelectView(), static _ => QuestArrival.HideLoading());

    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Start(QuestId, SceneType.Quest);

    public Observable<QuestStartResult> Start(int floorId, SceneType scene, Arguments? arguments = null)
    {
        if (MasterData.GetMTowerHierarchy(floorId) is not { } floor)
            return Error;
        Cache.QuestData.Set(floor);
        Current = this;
        Resume.TowerType.Value = floor.TowerId;
        Resume.TowerHierarchy.Value = floor.Hierarchy;
        ChooseBattle(floorId);
        return GotoBattle(CreateScenarioData(null, scene, arguments ?? ReturnTo(scene)), floorId);
    }

    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) =>
        API.TowerEnd(ForceQuit, kept.BattleDeckNo, seed: 0).Answered(static end => PyrelleUtilities.TowerEnd(ForceQuit, end));

    public override Observable<BattleData> Fetch(int battleId, int deckNo, int retryFlag)
    {
        var (towerId, floor) = (Resume.TowerType.Value, Floor);
        return BattleDataProvider.Start(
            () => API.TowerStart(towerId, floor, deckNo, CharaMenuUtility.DeckPower(deckNo), ChosenParty.AssistCode, retryFlag),
            StartRefusal.OfQuest(battleId, deckNo, () => API.TowerEnd(ForceQuit, deckNo, seed: 0)), battleId, deckNo, start =>
            {
                User.UpdateStamina(start.UserData?.Stamina);
                PyrelleUtilities.TowerStart(towerId, floor, deckNo, ChosenParty.AssistCode, start.FriendData);
                var battle = BattleDataProvider.Build(start);
                battle.questData = new() { QuestNo = $"{Name} {floor}階", Title = "" };
                foreach (var wave in battle.waveDatas)
                {
                    wave.bgmName = MasterData.GetMBattleBgmView(MusicId)?.Name;
                    wave.backgroundName = Background;
                }
                return battle;
            });
    }

    /// <summary>A floor stands on no map, and brings its name with it.</summary>
    public override void Complete(BattleData battle, BattleData? stored) { }

    public override IEnumerator<Wait> ShowBanner(BattleManager battle, WaveOpens opening) => battle.ShowFloorBanner();

    public override IReport End(BattleEndType end, BattleData battle) => API.TowerEnd((int)end, battle.deckNo, battle.seed);

    public override Observable<IMessage?> Repeat(SentCall report) => Repeat(report, Api.Tower.ResponseEnd.Parser);

    public override IEnumerable<Reward> RewardsIn(IMessage answer) =>
        answer is Api.Tower.ResponseEnd end ? end.FirstRewardList.Concat(end.HeroineRewardList) : [];

    /// <summary>
    /// Shows only the experience. The player's data are loaded anew on the way out, because the answer doesn't contain all rewards of a
    /// floor.
    /// </summary>
    public override IEnumerator<Wait> ShowResult(ResultPresenter results) =>
        results.AfterReport<Api.Tower.ResponseEnd>(end =>
        {
            results.SetExperience(end.UserData, end.TUserHeroineInventory, end.HeroineRewardList);
            TakeAnswer(end.UserData, end.MissionProgressInfo);
            User.SetQuestRewards(end.FirstRewardList);
            return ShowExperience(results);
        });

    public override IEnumerator<Wait> AfterDefeat(BattleManager battle)
    {
        var lost = battle.Context.BattleData;
        return battle.ShowAdviceAfter(API.TowerEnd((int)BattleEndType.Lose, lost.deckNo, lost.seed)
            .Answered(static end => TakeAnswer(null, end.MissionProgressInfo)));
    }

    public override (IEnumerable<int> EnemyIds, int? PlaceImageId) Opponents(QuestEnemyPresenter.Context quest)
    {
        var floor = new TowerBattleData(MasterData.GetMTowerHierarchy(quest.QuestId));
        var guards = floor.WaveDatas.SelectMany(static wave => wave.BattleEnermyIDs);
        return (guards.Distinct(), MasterData.GetMTower(floor.TowerId)?.PlaceImageId);
    }

    public override void Visit(int option)
    {
        if (MissionUtility.IsAvailableTower())
            MissionUtility.GoToQuests(NEED_API_KEY, DATA_KEY_TOWER, SKIP_PLAY_BGM_KEY);
    }

    static IEnumerator<Wait> ShowExperience(ResultPresenter results)
    {
        yield return Wait.For(results.ShowExperience());
        Loading.Instance.Show(LoadingType.Tips);
        User.Load(force: true).Subscribe();
        ExitBattle();
    }

    protected override Observable<QuestStartResult> StartAgain(Api.Myhome.ResponseGet kept)
    {
        var floor = MasterData.GetMTowerHierarchyAll()
            .FirstOrDefault(row => row.TowerId == kept.TowerId && row.Hierarchy == kept.Hierarchy);
        return Start(floor?.Id ?? 0, SceneType.Quest);
    }
}

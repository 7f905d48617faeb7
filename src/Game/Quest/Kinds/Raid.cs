using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using static Nerith.UI.SendParameter;
using Kept = Nerith.Api.Myhome.ResponseGet;
using Progress = Nerith.Api.Mainquest.Quest;

namespace Nerith.Quests;

/// <summary>A boss that many players fight, each in battles of her own. Only these go on in the turn that was stored.</summary>
sealed class Raid : QuestKind
{
    public override QuestType Type => QuestType.Tarsk;

    public override BattleCategory? Category => BattleCategory.Raid;

    public override BattleType Battle => BattleType.Raid;

    public override string Name => Word.RAID;

    public override eSoundIDs Music => eSoundIDs.bgm_0016_ev_19;

    /// <summary>The other players fight the same boss themselves.</summary>
    public override bool TakesAssist => false;

    public override bool IsRepeatable => false;

    public override (string Title, string Text) LostBattle => (Word.RAID_TERM_END, Word.RAID_TERM_END_MESSAGE);

    public override int StoredTurn => Resume.BattleData.Value.ToBattleData()?.currentTurnNum ?? 0;

    public override string HeadingOf(QuestData quest) => Name;

    public override string ChapterPicture(int chapterId) => "M1";

    public override Observable<QuestStartResult> Start(Progress? progress, Observable<Unit>? request) =>
        StartRaid(Resume.UserRaidBattleID.Value, Resume.DiscovererFollowCode.Value, 0, SceneType.Quest);

    public override IEnumerator<Wait> TakeUp(Kept battle, Action<QuestStartResult> started)
    {
        if (Resume.UserRaidBattleID.Value == 0)
            yield return Wait.For(API.RaidGet().Do(request => Find(request.Response, battle.RaidFollowCode)));
        if (Resume.UserRaidBattleID.Value != 0)
            yield return Wait.For(base.TakeUp(battle, started));
    }

    public override Observable<Unit> GiveUp(Kept battle) => API.RaidEnd(
        (int)BattleEndType.Lose, damage: 0, battle.BattleDeckNo, battle.RaidFollowCode, seed: 0).AsUnitObservable();

    public override Observable<BattleData> Fetch(BattleDataProvider server, BattleContext battle) =>
        server.GetRaidData(battle.BattleId, battle.DeckId, battle.RetryFlag, battle.DiscovererFollowCode);

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => results.EndRaid();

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
        Resume.EventID.Value = option;
        MissionUtility.GoToQuests(NEED_API_KEY, DATA_KEY_TARSK, SKIP_PLAY_BGM_KEY);
    }

    protected override Observable<QuestStartResult> StartAgain(Kept battle) =>
        StartRaid(Resume.UserRaidBattleID.Value, battle.RaidFollowCode, scenarioId: 0, SceneType.Quest);

    /// <summary>
    /// Looks up the id and difficulty of the raid, which are not stored if the player has just found it or joined it on
    /// another device.
    /// </summary>
    static void Find(Api.Raid.ResponseGet raids, string followCode)
    {
        if (raids.RaidDataList.FirstOrDefault(raid => raid.FollowCode == followCode) is not { } joined)
            return;
        Resume.UserRaidBattleID.Value = joined.UserRaidBattleId;
        Resume.RaidBattleDifficulty.Value = MasterData.GetMRaidBattle(joined.RaidBattleId)?.Difficulty ?? 0;
    }
}

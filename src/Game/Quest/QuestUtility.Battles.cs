using System.Diagnostics.CodeAnalysis;
using Nerith.Api.DataUserBattle;
using Nerith.Battle;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.UI.SendParameter;

namespace Nerith.General;

// Entering and leaving the battle scene.
public static partial class QuestUtility
{
    static readonly PerLogin<RetryBattleCache> cache = new(static () => new());

    public static RetryBattleCache Cache => cache.Value;

    /// <summary>The missions of a battle, none of them cleared.</summary>
    public static IReadOnlyList<Mission> GetBattleMission(int battleId) =>
        MasterData.GetMBattle(battleId) is { } battle ? MasterData.Tables.MissionsOf(battle).MissionList : [];

    /// <summary>The rewards that a battle can drop. Two of them may bring the same thing.</summary>
    public static IReadOnlyList<MBattleWaveReward> GetDropItemList(int battleId) =>
    [
        .. (MasterData.GetMBattle(battleId)?.BattleWaveIdsArray.AsEnumerable() ?? []).Select(MasterData.GetMBattleWave)
            .OfType<MBattleWave>().SelectMany(static wave => wave.BattleWaveRewardIdsArray).Distinct()
            .Select(MasterData.GetMBattleWaveReward).OfType<MBattleWaveReward>()
    ];

    /// <summary>What a battle can drop, to be shown: each thing once, however many of the battle's rewards bring it.</summary>
    public static IEnumerable<(eRewardTypes Type, int Id)> GetDroppedThings(int battleId) =>
        GetDropItemList(battleId).Select(static drop => ((eRewardTypes)drop.Type, drop.RewardId)).Distinct();

    public static MBattleMissionReward? GetMissionCompleteReward(int battleId) =>
        MasterData.GetMBattle(battleId) is { } battle
            ? MasterData.GetMBattleMissionReward(battle.AllClearBattleMissionRewardId.ToInt(0))
            : null;

    /// <summary>Whether all missions are cleared, so that the quest can be skipped.</summary>
    public static bool IsComplete(this BattleMission missions) =>
        missions.MissionList.All(static mission => mission.IsCleared != 0);

    /// <summary>
    /// Writes the battle into the resume record. If the server has sent no missions, opens a dialog and returns false.
    /// </summary>
    public static bool PrepareBattle(int battleId, [NotNullWhen(true)] BattleMission? missions, string questNo, string title)
    {
        StoredBattle.Choose(BattleType.Normal, battleId);
        if (missions is null)
        {
            Dialog.ShowNotice(Word.ERROR_TITLE, Refusals.NoBattleData);
            return false;
        }
        StoredBattle.Describe(new BattleData
        {
            missionDatas = [.. missions.MissionList.Select(static mission => new Battle.MissionData(mission))],
            questData = new() { QuestNo = questNo, Title = title }
        });
        return true;
    }

    /// <summary>Changes to the battle scene. The result is an error while another change of scene runs.</summary>
    public static Observable<QuestStartResult> GotoBattle(ScenarioData start, int battleId)
    {
        var arguments = StoredBattle.IsResumed ? new Arguments { [BattleSceneManager.RetryFlagKey] = 1 } : null;
        if (!LevelManager.Instance.ChangeTo(SceneType.Battle, arguments))
            return Error;
        Cache.ScenarioData = start;
        Cache.BattleID = battleId;
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
        Loading.Instance.Show(LoadingType.LuxuryTips);
        return Observable.Return(QuestStartResult.Battle);
    }

    /// <summary>Starts the same quest again, as a new battle.</summary>
    public static void RetryBattle()
    {
        StoredBattle.IsResumed = false;
        AskForReview();
        GotoBattle(Cache.ScenarioData ?? new(), Cache.BattleID);
    }

    public static void ExitBattle() => ExitBattle(isDispose: true, null, null);

    public static void ExitBattle(bool isDispose, Action? completed, Arguments? arguments)
    {
        StoredBattle.Reset();
        LevelManager.Instance.ChangeTo(Cache.ExitScene, completed, arguments ?? Cache.ExitSceneParams);
        AskForReview();
        if (isDispose)
            Cache.Dispose();
    }

    public static void ChangeToBattleCacheDataScene()
    {
        LevelManager.Instance.ChangeTo(Cache.ExitScene, Cache.ExitSceneParams);
        Cache.Dispose();
    }

    /// <summary>Leaves after a defeat, or a start that was refused; the quest can be tried again.</summary>
    public static void LoseBattle(Action? completed = null)
    {
        StoredBattle.Reset();
        Cache.ExitSceneParams?.AddBattleResult((int)BattleEndType.Lose);
        LevelManager.Instance.ChangeTo(Cache.ExitScene, completed, Cache.ExitSceneParams);
    }

    static void AskForReview() => InAppReviewCondition.ClearQuest(Cache.QuestData.MMainStoryQuest, Cache.QuestData.MainQuest);

    /// <summary>Keeps how the last battle was started, for a retry, and which scene follows it.</summary>
    public sealed class RetryBattleCache : IDisposable
    {
        public QuestMasterData QuestData { get; } = new();
        public ScenarioData? ScenarioData { get; set; }
        public int BattleID { get; set; } = -1;

        public SceneType ExitScene => ScenarioData?.sceneType ?? SceneType.Main;
        public Arguments? ExitSceneParams => ScenarioData?.returnParameters;

        public void Dispose()
        {
            QuestData.Reset();
            ScenarioData = null;
            BattleID = -1;
        }
    }
}

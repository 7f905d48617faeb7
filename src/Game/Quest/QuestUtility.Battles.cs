using Nerith.Api.DataUserBattle;
using Nerith.Battle;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.UI.SendParameter;
using Arguments = System.Collections.Generic.Dictionary<string, object?>;

namespace Nerith.General;

// The way into the battle scene, and the ways out of it.
public static partial class QuestUtility
{
    static readonly PerGame<RetryBattleCache> cache = new(static () => new());

    public static RetryBattleCache Cache => cache.Value;

    /// <summary>The missions of a battle as nobody has cleared them.</summary>
    public static IReadOnlyList<Mission> GetBattleMission(int battleId) =>
        MasterData.GetMBattle(battleId) is { } battle ? MasterData.Tables.MissionsOf(battle).MissionList : [];

    public static Observable<QuestStartResult> GotoBattle(ScenarioData start, int battleId)
    {
        Cache.ScenarioData = start;
        Cache.BattleID = battleId;
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
        if (Tutorial.Utility.IsTutorialBattle(Number("$chapter_id$"), Number("$episode_no$")))
            start.returnParameters?.AddWorldMapTutorial(Tutorial.WorldMapTop.ToMain);
        Loading.Instance.Show(LoadingType.LuxuryTips);
        LevelManager.Instance.ChangeTo(SceneType.Battle,
            Resume.IsRetry.Value == 1 ? new() { [BattleSceneManager.RetryFlagKey] = 1 } : null);
        return Observable.Return(QuestStartResult.Battle);

        int Number(string key) => (start.flashParameters?.GetValueOrDefault(key) ?? "").ToInt(0);
    }

    /// <summary>The same quest once more. It is a new battle, also after one that was resumed.</summary>
    public static void RetryBattle()
    {
        Resume.IsRetry.Value = 0;
        AskForReview();
        GotoBattle(Cache.ScenarioData ?? new(), Cache.BattleID);
    }

    public static void ExitBattle() => ExitBattle(isDispose: true, null, null);

    public static void ExitBattle(bool isDispose, Action? completed, Arguments? arguments)
    {
        Resume.IsRetry.Value = 0;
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

    /// <summary>Leaves after a defeat; the quest can be tried again.</summary>
    public static void LoseBattle()
    {
        Resume.IsRetry.Value = 0;
        Cache.ExitSceneParams?.AddBattleResult((int)BattleEndType.Lose);
        LevelManager.Instance.ChangeTo(Cache.ExitScene, Cache.ExitSceneParams);
    }

    public static Arguments ReturnParametersMainQuest() => Won(DATA_KEY_MAIN_QUEST);

    public static Arguments ReturnParametersEventQuest() => Won(DATA_KEY_EVENT_QUEST, SKIP_PLAY_BGM_KEY);

    public static Arguments ReturnParametersDungeon() => Won(DATA_KEY_DUNGEON);

    public static Arguments ReturnParametersTower() => Won(DATA_KEY_TOWER, SKIP_PLAY_BGM_KEY);

    public static Arguments ReturnParametersRaid() => Won(DATA_KEY_TARSK);

    public static Arguments ReturnParametersPvP(bool isLimited) =>
        isLimited ? Won(DATA_KEY_PVP, DATA_KEY_LIMITED_PVP, SKIP_PLAY_BGM_KEY) : Won(DATA_KEY_PVP, SKIP_PLAY_BGM_KEY);

    public static Arguments ReturnParametersPvPMock(bool isLimited)
    {
        var arguments = ReturnParametersPvP(isLimited);
        arguments.AddPvPMock();
        return arguments;
    }

    static Arguments Won(params string[] flags)
    {
        var arguments = flags.ToDictionary(static flag => flag, static object? (_) => null);
        arguments.AddBattleResult((int)BattleEndType.Win);
        return arguments;
    }

    static void AskForReview() => InAppReviewCondition.ClearQuest(Cache.QuestData.MMainStoryQuest, Cache.QuestData.MainQuest);

    /// <summary>The latest start of a battle: what a rematch repeats, and where its end leads.</summary>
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

using Nerith.Developer;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.Battle;

/// <summary>
/// Fights any battle of the master data with the player's own party. The battle waits for the choice as an ordinary one waits for the
/// server; it costs nothing, brings nothing, and leads back here.
/// </summary>
public sealed class DebugBattleSceneManager : TestSceneManager, IBattleDataProvider
{
    [Authored] readonly BattleManager battleManager = null!;
    [Authored] readonly StageResolutionCamera resolutionCamera = null!;
    [Authored] readonly PickList battles = null!;
    [Authored] readonly Scenode menu = null!;

    readonly Subject<int> picked = new();

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        battleManager.RetryFlag = data.GetValueOrDefault(BattleSceneManager.RetryFlagKey) is true or 1 ? 1 : 0;
        battleManager.Provider = this;
        base.OnDataLoaded(data);
    }

    Observable<BattleData> IBattleDataProvider.Get(BattleContext battle) => picked.Take(1).SelectMany(id =>
        new BattleDataProvider().GetData(id, ResumeSettings.Instance.DebugDeckId.Value, battle.RetryFlag, isDebug: true));

    protected override void Begin()
    {
        if (Header.IsInstance)
            Header.Instance.ChangeHeaderMode(
                main: false, lineHelp: false, back: false, characterRing: false, grand: false, hamburger: false);
        var resume = ResumeSettings.Instance;
        resume.questType.Value = QuestType.None;
        resume.BattleType.Value = (int)BattleType.Normal;
        QuestUtility.Cache.ScenarioData = new ScenarioData { sceneType = LevelManager.SceneType.Test };
        resolutionCamera.ChangeCamera();
        battles.Show(MasterData.GetMBattleAll(), Describe, Start);
    }

    protected override void OnDestroy()
    {
        picked.Dispose();
        base.OnDestroy();
    }

    static string Describe(MBattle battle) => $"{battle.Id}  " + string.Join(" / ", MasterData.Tables.WavesOf(battle)
        .Select(static wave => string.Join(" ", wave.EnemyList.Select(static foe => foe.Name))));

    void Start(MBattle battle)
    {
        QuestUtility.PrepareBattle(battle.Id, MasterData.Tables.MissionsOf(battle), $"{battle.Id}", "Test");
        menu.ActiveSelf = false;
        var shows = DebugWindow.Open<ShowRehearsalWindow>();
        WhenDestroyed(() => shows.Alive()?.Close());
        picked.OnNext(battle.Id);
    }
}

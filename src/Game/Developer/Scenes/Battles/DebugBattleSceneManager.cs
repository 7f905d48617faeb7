using Google.Protobuf;
using Nerith.Api.DataUserBattle;
using Nerith.Battle.UI;
using Nerith.Developer;
using Nerith.Quests;

namespace Nerith.Battle;

/// <summary>
/// Fights any battle of the master data with the player's own party, or with any other. The battle waits for the choice
/// as an ordinary one waits for the server; it costs nothing, brings nothing, and leads back here.
/// </summary>
public sealed class DebugBattleSceneManager : TestSceneManager, IBattleDataProvider
{
    /// <summary>The scene argument that names a battle to be fought at once.</summary>
    public const string BattleKey = "battle";

    [Authored] readonly BattleManager battleManager = null!;
    [Authored] readonly StageResolutionCamera resolutionCamera = null!;
    [Authored] readonly PickList battles = null!, characters = null!;
    [Authored] readonly Text partyText = null!;
    [Authored] readonly Scenode menu = null!;

    const int PartySize = 4, Level = 40, Seed = 1;

    /// <summary>Character ids, which outlive the battle; none for the player's own party.</summary>
    static readonly PerGame<List<int>> party = new(static () => []);

    /// <summary>Replays the choice to a battle that subscribes after it.</summary>
    readonly ReplaySubject<int> picked = new(1);

    int wanted;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        battleManager.RetryFlag = data.GetValueOrDefault(BattleSceneManager.RetryFlagKey) is true or 1 ? 1 : 0;
        battleManager.Provider = this;
        wanted = data.GetValueOrDefault(BattleKey) as int? ?? 0;
        base.OnDataLoaded(data);
    }

    Observable<BattleData> IBattleDataProvider.Get(BattleContext battle) => picked.Take(1).SelectMany(id =>
        new BattleDataProvider().GetData(id, ResumeSettings.Instance.DebugDeckId.Value, battle.RetryFlag, isDebug: true)
            .Do(Recast));

    public void ClearParty()
    {
        party.Value.Clear();
        ShowParty();
    }

    protected override void Begin()
    {
        if (Header.IsInstance)
            Header.Instance.ChangeHeaderMode(
                main: false, lineHelp: false, back: false, characterRing: false, grand: false, hamburger: false);
        QuestKind.Current = QuestKind.Other;
        StoredBattle.Choose(BattleType.Normal, StoredBattle.Id);
        QuestUtility.Cache.ScenarioData = new ScenarioData { sceneType = LevelManager.SceneType.Test };
        resolutionCamera.ChangeCamera();
        battles.Show(MasterData.GetMBattleAll(), Describe, Start);
        characters.Show(MasterData.GetMCharacterAll(),
            static row => $"{row.Id}  {MasterData.GetMHeroine(row.HeroineId)?.Name}  {row.Name}", Join);
        ShowParty();
        if (MasterData.GetMBattle(wanted) is { } battle)
            Start(battle);
    }

    protected override void OnDestroy()
    {
        picked.Dispose();
        base.OnDestroy();
    }

    static string Describe(MBattle battle) => $"{battle.Id}  " + string.Join(" / ", MasterData.Tables.WavesOf(battle)
        .Select(static wave => string.Join(" ", wave.EnemyList.Select(static foe => foe.Name))));

    /// <summary>
    /// Replaces the units of the battle. The formation of the options goes before the party that is chosen here.
    /// </summary>
    static void Recast(BattleData data)
    {
        var master = MasterData.Tables;
        var forced = FormationDevopts.Instance;
        var builder = new BattleBuilder(master, Seed);
        var friends = forced.IsFormationConfirm ? Known<MCharacter>(forced.Proponents.Distinct()) : party.Value;
        if (friends.Count > 0)
            data.friends = builder.CreateCharacterStatuses(
                new()
                {
                    BattleCharacterList = { friends.Select(static character => Rehearsal.Member(character, Level)) }
                });
        var enemies = forced.IsFormationConfirm ? Known<MBattleEnemy>(forced.Opponents) : [];
        if (enemies.Count == 0)
            return;
        var first = data.waveDatas[0];
        var level = first.enemies[0].Data.Level;
        var wave = new Wave { EnemyList = { enemies.Select(id => master.EnemyOf(id, level)) } };
        first.enemies = builder.CreateWaveDatas([wave])[0].enemies;
        data.waveDatas = [first];

        List<int> Known<T>(IEnumerable<int> ids) where T : class, IMessage =>
            [.. ids.Where(id => master.Find<T>(id) is not null).Take(PartySize)];
    }

    /// <summary>Adds a character. In a full party, the one who joined first leaves.</summary>
    void Join(MCharacter row)
    {
        party.Value.Remove(row.Id);
        party.Value.Add(row.Id);
        if (party.Value.Count > PartySize)
            party.Value.RemoveAt(0);
        ShowParty();
    }

    void ShowParty() => partyText.Value = party.Value.Count == 0 ? "Party: the player's own"
        : "Party: " + string.Join(", ", party.Value.Select(static id => MasterData.GetMCharacter(id)?.Name));

    void Start(MBattle battle)
    {
        QuestUtility.PrepareBattle(battle.Id, MasterData.Tables.MissionsOf(battle), $"{battle.Id}", "Test");
        menu.ActiveSelf = false;
        DebugText.Create((Quadnode)Scenes.FindFirst<BattleHud>()!.Canvas.Node.Transform, $"TEST {battle.Id}");
        var shows = DebugWindow.Open<ShowRehearsalWindow>();
        WhenDestroyed(() => shows.Alive()?.Close());
        picked.OnNext(battle.Id);
    }
}

using Nerith.Api.DataUserBattle;
using Nerith.Battle;
using Nerith.Quests;
using Nerith.Server;
using static Nerith.General.GamePlayerPrefs;
using DeckMember = Nerith.Api.DataUserBattle.BattleCharacter;

namespace Nerith.Game.Tests.Battle;

/// <summary>
/// A battle of the test's choosing: <c>await using var player = await new Fight { Waves = [[Foe.Dragon]] }.Start();</c>
/// The server starts and ends a real quest; the values set here replace those that it sends.
/// </summary>
sealed record Fight : IBattleDataProvider
{
    public int Quest { get; init; } = 202;

    /// <summary>Character ids; empty for the player's own deck.</summary>
    public int[]? Party { get; init; }

    /// <summary>The cards of each member of <see cref="Party"/>; the first two bring skills.</summary>
    public int[] Cards { get; init; } = [];

    public int? Assist { get; init; }

    /// <summary>Enemy ids, as in <see cref="Foe"/>; empty for the quest's own.</summary>
    public int[][]? Waves { get; init; }

    public int Level { get; init; } = 20;
    public int FoeLevel { get; init; } = 1;
    public string? Stage { get; init; }
    public int Seed { get; init; } = 1;
    public AutoType Auto { get; init; }
    public SpeedType Speed { get; init; }

    /// <summary>The type of battle for the game. For the server it is always a quest.</summary>
    public BattleType Type { get; init; }

    /// <summary>Changes the units before the battle begins.</summary>
    public Action<BattleData>? Prepare { get; init; }

    /// <summary>Starts the battle with a new account, and waits until the loading screen is gone.</summary>
    public Robot.Arrival Start(Action<Server.Player>? seed = null) => Session.As(account =>
    {
        account.ClearAllBefore(BattleCategory.MainQuest, Quest);
        seed?.Invoke(account);
    }, Enter);

    /// <summary>Starts the battle for a player who is logged in and can play the quest.</summary>
    public Task Enter(TestPlayer player)
    {
        var resume = ResumeSettings.Instance;
        Instance.SetInt(ePlayerPrefsType.BattleAuto, (int)Auto);
        Instance.SetInt(ePlayerPrefsType.BattleSpeed, (int)Speed);
        resume.questType.Value = ResumeSettings.QuestType.MainQuest;
        resume.WorldMapEpisodeID.Value = Quest;
        Assert.True(Fighting.Manager is null, "A battle is still running.");
        QuestUtility.CoStartQuest();
        resume.BattleType.Value = (int)Type;
        ((Dictionary<string, object?>)LevelManager.Instance.SceneData)[BattleSceneManager.ProviderKey] = this;
        return player.WaitFor(static () => Fighting.Manager is not null && !Loading.IsShown, "the battle");
    }

    public Observable<BattleData> Get(BattleContext battle) =>
        QuestKind.MainStory.Fetch(battle.BattleId, battle.DeckId, battle.RetryFlag).Do(Recast);

    void Recast(BattleData data)
    {
        var (master, own) = (MasterData.Tables, data.waveDatas[0]);
        var builder = new BattleBuilder(master, Seed);
        var deck = Party is null
            ? Backstage.Own(static account => account.Units.ToBattleDeck(account.Party(1)))
            : new BattleDeck { BattleCharacterList = { Party.Select(Member) } };
        var waves = Waves?.Select(foes => new Wave { EnemyList = { foes.Select(Monster) }, BronzeTreasure = 1 });
        var made = Type is BattleType.PvP or BattleType.PvPMock
            ? builder.CreatePvPWaveData(new() { RivalBattleCharacterList = { Waves![0].Select(Member) } })
            : builder.CreateWaveDatas(waves ?? master.WavesOf(MasterData.GetMBattle(data.battleId)!), 0);
        data.friends = builder.CreateCharacterStatuses(deck);
        data.assist = builder.CreateAssist(Assist is { } helper ? Member(helper) : null);
        data.waveDatas = [.. made];
        foreach (var wave in data.waveDatas)
        {
            wave.backgroundName = Stage ?? wave.backgroundName ?? own.backgroundName;
            wave.bgmName ??= own.bgmName;
        }
        Prepare?.Invoke(data);
    }

    Enemy Monster(int id)
    {
        var monster = MasterData.Tables.EnemyOf(id, FoeLevel);
        monster.IsAccentHpBar = monster.Type > (int)EnemyType.Mob ? 1 : 0;
        return monster;
    }

    DeckMember Member(int character) => Nerith.Battle.Rehearsal.Member(character, Level, Cards);
}

/// <summary>Enemy ids of fire; one, two and three more are those of water, earth and wind.</summary>
static class Foe
{
    public const int Wolf = 1021, Alpha = 1031, Guard = 1121, Warden = 1131, Dragon = 2011;
    public const int Roc = 1231, Biter = 1321, Wraith = 1421, Oracle = 1431, Primal = 2111;
}

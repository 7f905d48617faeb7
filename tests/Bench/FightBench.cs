/*
 * Measures how long frames of a battle take and what battles leave in memory. Begin readies the
 * account, starts a quest and puts a FightBench into the scene data as provider, whose Get swaps
 * in the fixed party and foes. Skills then steps the battle frame by frame and returns the times
 * of frames in which a heroine acts. Frames sorts these times, while Memory goes through battle
 * after battle and compares what is held after each. Begin, IsOnStage and Leave also serve the
 * laps of LapBench.
 */
using System.Diagnostics;
using Nerith.Api.DataUserDeck;
using Nerith.Battle;
using Nerith.General;
using Nerith.Networking;
using Nerith.Rules;
using Nerith.Server;
using R3;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Bench;

/// <summary>Battles at MEDIUM: four heroines and an assist against three monsters, with all their skills.</summary>
sealed class FightBench : IBattleDataProvider
{
    const int Quest = 202, Assist = 53, Battles = 10, SkillFrames = 500;

    /// <summary>Megabytes; a single battle that something holds on to takes ten and more.</summary>
    const double MostLeft = 3;

    static readonly int[] Party = [49, 50, 51, 52], Foes = [1021, 1122, 1024];

    /// <summary>
    /// Looked up anew at each use, since each battle brings another manager; null while there is
    /// none.
    /// </summary>
    static BattleManager? Battle => Scenes.FindFirst<BattleManager>();

    public static void Frames(Report report)
    {
        using var game = AtHome();
        var waited = Stopwatch.StartNew();
        Begin(game);
        // The clock runs until the battle has its context and the loading screen is gone, not
        // merely until the scene exists.
        while (!IsOnStage || Loading.IsShown)
            Frame();
        var seconds = waited.Elapsed.TotalSeconds;
        report.Line("from the battle button to the stage", $"{seconds:0.0} s", "below 3 s", seconds < 3);

        // As a player sees it: skipped, all that the entrance draws for the first time would fall on the first blow.
        while (Battle!.Step is not ActionExecuted)
            Frame();
        var frames = Skills(game, report.Count ?? SkillFrames).Order().ToList();
        // The list is sorted, so of 500 times this is index 475, with 24 behind it. The median is
        // index 250 and the worst frame the last entry.
        var high = frames[frames.Count * 95 / 100];
        report.Line("five heroines, three monsters and a skill",
            $"median {frames[frames.Count / 2]:0.0} ms, 95th percentile {high:0.0} ms", "95% below 33.3 ms", high <= 33.3);
        report.Line("the worst frame while shows play for the first time", $"{frames[^1]:0} ms", "below 100 ms", frames[^1] <= 100);
    }

    public static void Memory(Report report)
    {
        using var game = AtHome();
        var (megabytes, objects) = (new List<long>(), new List<double>());
        var battles = report.Count ?? Battles;
        for (var battle = 0; battle < battles; battle++)
        {
            Begin(game);
            Skills(game, count: 10);
            Leave();
            // Memory is read at home, after one more frame and the release of what is unused, so
            // that things the battle still needed on its way out are not counted as left behind.
            game.PlayUntil(Regular.IsHome);
            Frame();
            UnusedMemory.Release();
            megabytes.Add(System.Environment.WorkingSet >> 20);
            // The forced collection leaves objects that something still refers to. This figure is
            // in decimal megabytes, the working set above in units of 2^20 bytes.
            objects.Add(GC.GetTotalMemory(forceFullCollection: true) / 1e6);
            Console.WriteLine($"      battle {battle + 1}: {megabytes[^1]} MB, of these {objects[^1]:0.0} MB of objects");
        }
        // The second battle is the measure, as the first also fills what later ones share: 500 MB
        // there allows 525 at the last.
        report.Line($"memory after each of {battles} battles", $"{string.Join(", ", megabytes)} MB",
            "the last at most 5% above the second", megabytes[^1] <= megabytes[1] * 1.05);
        // The first leaves tables and pictures that all others use too.
        var left = objects[^1] - objects[0];
        report.Line($"objects that {battles} battles in a row leave behind", $"{left:0.0} MB", $"at most {MostLeft} MB", left <= MostLeft);
    }

    /// <summary>
    /// Lets the usual provider make the data and overwrites teams and waves in Do, before the
    /// subscriber gets them. What is not assigned here stays as that provider made it.
    /// </summary>
    public Observable<BattleData> Get(BattleContext battle) => new BattleDataProvider().Get(battle).Do(static data =>
    {
        var (builder, master) = (new BattleBuilder(MasterData.Tables, seed: 1), MasterData.Tables);
        // The deck and the assist are looked up among these units by character id, so the assist
        // has to be owned along with the party.
        var owned = new OwnedUnits(master, [.. Party.Append(Assist).Select(static id =>
            new Api.DataUserInventory.TUserCharacterInventory { CharacterId = id, Level = 20, SkillLevel = 1, Rare = 3 })], [], []);
        var wave = new Api.DataUserBattle.Wave { EnemyList = { Foes.Select(id => master.EnemyOf(id, 1)) }, BattleBackgroundId = 1 };
        // Nobody may fall while she is measured.
        foreach (var foe in wave.EnemyList)
            (foe.Hp, foe.Atk, foe.Int) = (999_999, 100, 100);
        // The foes' values are changed above, before CreateWaveDatas reads them from the wave.
        data.friends = builder.CreateCharacterStatuses(owned.ToBattleDeck(Party.Select(static id => new Deck { CharacterId = id })));
        data.assist = builder.CreateAssist(owned.ToBattleCharacter(new() { CharacterId = Assist }));
        data.waveDatas = builder.CreateWaveDatas([wave]);
    });

    static RunningGame AtHome()
    {
        var game = RunningGame.AtHome();
        // With auto play and skills on, the battle goes on without input.
        Instance.SetInt(ePlayerPrefsType.BattleAuto, (int)AutoType.On_SkillOn);
        return game;
    }

    public static bool IsOnStage => Battle?.Context is not null;

    /// <summary>
    /// Leaves the battle only when the server has answered, so the caller must go on stepping
    /// frames until home is there.
    /// </summary>
    public static void Leave() => API.MainquestTerminate().Subscribe(static _ => QuestUtility.ExitBattle());

    public static void Begin(RunningGame game)
    {
        // Done before each battle: the quest needs all before it cleared, and its stamina is added
        // anew so that battles in a row can start.
        game.Server.With(LocalUser.Instance.FollowCode.CurrentValue, static account =>
        {
            account.ClearAllBefore(BattleCategory.MainQuest, Quest);
            account.AddStamina(MasterData.GetMMainStoryQuest(Quest)!.NeedStamina);
            return account;
        });
        ResumeSettings.Instance.WorldMapEpisodeID.Value = Quest;
        QuestUtility.StartMainStory(Quest, null, LevelManager.SceneType.Main);
        ((Dictionary<string, object?>)LevelManager.Instance.SceneData)[BattleSceneManager.ProviderKey] = new FightBench();
    }

    /// <summary>The times of frames in which a heroine acts. All stay on the stage: the most there can be to draw.</summary>
    static List<double> Skills(RunningGame game, int count)
    {
        game.PlayUntil(static () => Battle?.Step is ActionExecuted);
        var (times, context) = (new List<double>(), Battle!.Context);
        while (times.Count < count)
        {
            // Refills the skill points in each frame, so that skills keep coming. This and the two
            // lines below stand before the clock starts and are not timed.
            Array.ForEach(context.BattleData.friends, static friend => friend.AddSP(999));
            context.FriendTeamLocator.Assist!.Node.ActiveSelf = true;
            context.Characters.Append(context.Assist!).Show();
            var start = Stopwatch.GetTimestamp();
            Frame();
            // Asked after the frame, as the step may change in it. Frames of the foes are played
            // but not kept, so the loop takes more than count frames.
            if (Battle.Step is ActionExecuted { Actor.Team: Team.Friend })
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return times;
    }

    static void Frame()
    {
        Loop.Step(1 / 30f);
        // Waits until the graphics card has done its work; without it a time would cover little
        // more than handing over the commands.
        Display.Current!.Gl.Finish();
    }
}

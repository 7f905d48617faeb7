using Nerith.Api.DataUserBattle;

namespace Nerith.Balance;

/// <summary>What many battles between the same two sides come to.</summary>
/// <param name="Wins">The share that is won, from 0 to 1.</param>
/// <param name="Turns">On average.</param>
/// <param name="Time">How long such a battle takes on the screen, on average.</param>
public readonly record struct Odds(float Wins, float Turns, TimeSpan Time);

/// <summary>Battles without pictures, played on auto with skills, as beginners do.</summary>
public static class AutoBattle
{
    /// <summary>Seconds on the screen at the double speed that nobody goes without for long. The shows last twice as long.</summary>
    const float Attack = 1, Skill = 1.8f, Wave = 3, Around = 16;

    /// <summary>Fights a battle with as many seeds. The same question has always the same answer.</summary>
    public static Odds Of(MasterTables master, BattleDeck deck, IReadOnlyList<Wave> waves, int battles)
    {
        var (wins, turns, time) = (0, 0, TimeSpan.Zero);
        for (var seed = 1; seed <= battles; seed++)
        {
            var battle = Fight(master, deck, waves, seed);
            wins += battle.IsWon ? 1 : 0;
            turns += battle.Data.currentTurnNum;
            time += battle.Time;
        }
        return new(wins / (float)battles, turns / (float)battles, time / battles);
    }

    internal static (bool IsWon, BattleData Data, TimeSpan Time) Fight(
        MasterTables master, BattleDeck deck, IReadOnlyList<Wave> waves, int seed, BattleMission? missions = null)
    {
        var builder = new BattleBuilder(master, seed);
        var data = new BattleData
        {
            seed = seed,
            friends = builder.CreateCharacterStatuses(deck),
            waveDatas = builder.CreateWaveDatas(waves),
            missionDatas = [.. missions?.MissionList.Select(static mission => new MissionData(mission)) ?? []]
        };
        var seconds = Around;
        var loop = new BattleLoop(new HeadlessBattle(master, data));
        foreach (var step in loop.Run())
            seconds += step switch
            {
                WaveOpens => Wave,
                ActionExecuted { Input.skill.Data.Type: SkillType.Skill } => Skill,
                ActionExecuted { Actor: var actor } when actor.IsAlive() => Attack,
                _ => 0
            };
        return (loop.Result == Battle.BattleResult.Win, data, TimeSpan.FromSeconds(seconds));
    }
}

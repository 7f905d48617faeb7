using Nerith.Api.DataUserBattle;

namespace Nerith.Balance;

/// <summary>Who commands the party: the game's AUTO with skills, or a player who pays attention.</summary>
public enum Command { Auto, Thinking }

/// <summary>What many battles between the same two sides come to. All but the first are averages.</summary>
/// <param name="Wins">The share that is won, from 0 to 1.</param>
/// <param name="Time">How long such a battle takes on the screen.</param>
/// <param name="Fallen">How many of the party fall.</param>
/// <param name="Damage">What the party takes, as a share of its HP.</param>
/// <param name="BossActions">How often the boss acts.</param>
/// <param name="BossSkills">The share of its skills that the boss shows.</param>
/// <param name="Tricks">How often the boss does what it is known for; without a boss, how often any enemy does.</param>
/// <param name="HardestHit">The largest share of the boss's HP that one command takes.</param>
/// <param name="HardestBlow">The largest share of her HP that a heroine loses at once without having seen it come.</param>
/// <param name="Silenced">The share of their turns that ordinary enemies lose to a break.</param>
public readonly record struct Odds(
    float Wins, float Turns, TimeSpan Time, float Fallen, float Damage, float BossActions, float BossSkills, float Tricks,
    float HardestHit, float HardestBlow, float Silenced)
{
    public static Odds Average(IReadOnlyCollection<Odds> odds) => new(
        odds.Average(static each => each.Wins), odds.Average(static each => each.Turns),
        TimeSpan.FromSeconds(odds.Average(static each => each.Time.TotalSeconds)),
        odds.Average(static each => each.Fallen), odds.Average(static each => each.Damage),
        odds.Average(static each => each.BossActions), odds.Average(static each => each.BossSkills),
        odds.Average(static each => each.Tricks), odds.Average(static each => each.HardestHit),
        odds.Average(static each => each.HardestBlow), odds.Average(static each => each.Silenced));
}

/// <summary>A battle without pictures.</summary>
public sealed class TrialBattle
{
    /// <summary>Seconds on the screen at the double speed that nobody goes without for long. The shows last twice as long.</summary>
    const float Attack = 1, Skill = 1.8f, WaveOpening = 3, Around = 16;

    readonly HashSet<string> bossSkills = [];
    int bossActions, tricks, turns, brokenTurns;
    float seconds = Around, hardestHit, hardestBlow;

    TrialBattle(BattleData data) => Data = data;

    public BattleData Data { get; }

    public bool IsWon { get; private set; }

    public TimeSpan Time => TimeSpan.FromSeconds(seconds);

    ICharacterStatus? Boss => Array.Find(Data.waveDatas[^1].enemies, static enemy => enemy.IsBoss());

    /// <summary>Whether the party has taken its part of a boss that others fight too.</summary>
    bool HasDoneItsPart => Boss is { Data.LifeShares: > 1 } boss && boss.Params.MaxHP.Value - boss.HP >= boss.SharedLife();

    /// <summary>Fights a battle with as many seeds. The same question has always the same answer.</summary>
    /// <param name="parties">How many parties share the boss of a raid; 1 for any other battle.</param>
    public static Odds Of(
        MasterTables master, BattleDeck deck, IReadOnlyList<Wave> waves, int battles, Command command, int parties = 1) =>
        Odds.Average([.. Enumerable.Range(1, battles).Select(seed => Fight(master, deck, waves, seed, command, parties).Outcome())]);

    public static TrialBattle Fight(MasterTables master, BattleDeck deck, IReadOnlyList<Wave> waves, int seed,
        Command command, int parties = 1, BattleMission? missions = null, TextWriter? log = null)
    {
        var random = new BattleRandom(seed);
        var builder = new BattleBuilder(master, random);
        var data = new BattleData
        {
            seed = seed,
            friends = builder.CreateCharacterStatuses(deck),
            // AUTO never calls the assist.
            assist = command == Command.Thinking ? builder.CreateAssist(Helper(deck)) : null,
            waveDatas = parties == 1 ? builder.CreateWaveDatas(waves) : [SharedBoss(waves[0].EnemyList[0])],
            missionDatas = [.. missions?.MissionList.Select(static mission => new MissionData(mission)) ?? []]
        };
        var battle = new TrialBattle(data);
        var context = new HeadlessBattle(master, data) { AutoType = command == Command.Auto ? AutoType.On_SkillOn : AutoType.Off };
        battle.Run(new BattleLoop(context), log);
        return battle;

        WaveData SharedBoss(Enemy enemy)
        {
            var boss = builder.CreateCharacterData(enemy) with { LifeShares = parties };
            return new() { enemies = [new CharacterStatus(Team.Enemy, order: 1, boss, random) { EnemyPassive = EnemyPassive.Of(master, boss.EnemyPassive) }] };
        }
    }

    public Odds Outcome() => new(
        IsWon ? 1 : 0, Data.currentTurnNum, Time, Data.deadNum,
        Data.takenTotalDamage / (float)Data.friends.Sum(static friend => friend.Params.MaxHP.Value),
        bossActions, Boss is { } boss ? bossSkills.Count / (float)boss.Skills.Length : 0, tricks, hardestHit, hardestBlow,
        turns > 0 ? brokenTurns / (float)turns : 0);

    /// <summary>Others lend about what a player has: here the best of the party, without cards and weapon.</summary>
    static BattleCharacter Helper(BattleDeck deck)
    {
        var helper = new BattleCharacter(deck.BattleCharacterList.MaxBy(static member => member.Atk + member.Int));
        helper.CardList.Clear();
        helper.WeaponList.Clear();
        return helper.Helping(deck);
    }

    void Run(BattleLoop loop, TextWriter? log)
    {
        var (actionsBefore, bossBefore) = (0, 0);
        int[] partyBefore = [];
        foreach (var step in loop.Run().TakeWhile(_ => !HasDoneItsPart))
        {
            log?.Write(BattleLog.Describe(step));
            switch (step)
            {
                case WaveOpens:
                    seconds += WaveOpening;
                    break;
                case CommandWanted { CanChoose: true } wanted:
                    Tactics.Answer(wanted);
                    break;
                case CommandChosen { Actor: var chooser }:
                    if (chooser.Team == Team.Enemy && chooser.IsAlive() && !chooser.IsBoss())
                    {
                        turns++;
                        brokenTurns += chooser.IsBroken() ? 1 : 0;
                    }
                    (actionsBefore, bossBefore) = (Data.totalEnemyAttack, Boss?.HP ?? 0);
                    partyBefore = Array.ConvertAll(Data.friends, static friend => friend.HP);
                    break;
                case ActionExecuted { Actor: var actor, Input: var input }:
                    if (input.skill.Data.Type != SkillType.Normal || actor.IsAlive())
                        seconds += input.skill.Data.Type == SkillType.Normal || actor.Team == Team.Enemy ? Attack : Skill;
                    var isSpecial = actor.EnemyPassive.Reserves(Array.IndexOf(actor.Skills, input.skill));
                    if (actor == Boss && Data.totalEnemyAttack > actionsBefore)
                    {
                        bossActions++;
                        tricks += isSpecial ? 1 : 0;
                        bossSkills.Add(input.skill.Data.Name);
                    }
                    if (Boss is null && isSpecial && !actor.NotActionability())
                        tricks++;
                    if (actor.Team == Team.Enemy && !isSpecial)
                        foreach (var (friend, before) in Data.friends.Zip(partyBefore))
                            hardestBlow = MathF.Max(hardestBlow, (before - friend.HP) / (float)friend.Params.MaxHP.Value);
                    if (Boss is { } boss && actor.Team == Team.Friend)
                        hardestHit = MathF.Max(hardestHit, (bossBefore - boss.HP) / (float)boss.Params.MaxHP.Value);
                    break;
            }
        }
        IsWon = loop.Result == Battle.BattleResult.Win || HasDoneItsPart;
    }
}

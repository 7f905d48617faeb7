/*
 * Sets up small battles for tests: an arena collects units on two sides, builds one battle from
 * them on first need and runs single skills in it. Its units share one set of dice, so a test can
 * load the numbers that decide the next draws. Units have to be added before anything reads the
 * battle, as Data and Use do, because the lists are copied at that moment. Static helpers make
 * skills, states and buffs, and extensions read the outcome from commands and units.
 */
using Nerith.Rules.Tests;

namespace Nerith.Battle.Tests;

/// <summary>
/// Hand-made units that share loaded dice. Unless told otherwise, a hit at the rate 1000 deals exactly 1000.
/// </summary>
sealed class Arena
{
    public static readonly CharacterData Plain = new()
    {
        Name = "Unit", MaxHP = 10000, PAttack = 1000, MAttack = 400, Agility = 100, InitialMaxBreakPoint = 100,
        Skills = [Attack]
    };

    static readonly MasterTables noMaster = SmallWorld.Of();
    readonly List<ICharacterStatus> friends = [], enemies = [];

    public static SkillData Attack =>
        Skill(Hit(1000)) with { SkillID = SkillData.BasicAttackID, Type = SkillType.Normal };

    public Dice Dice { get; } = new();
    public BattleType Type { get; init; }
    public MasterTables Master { get; init; } = noMaster;

    /// <summary>One wave of all who have been added by the time this is first asked for.</summary>
    public HeadlessBattle Battle =>
        field ??= new(Master, new() { friends = [.. friends], waveDatas = [new() { enemies = [.. enemies] }] }, Type);

    /// <summary>
    /// Reading this builds the battle if there is none yet, so a unit added later stands outside
    /// it.
    /// </summary>
    public BattleData Data => Battle.BattleData;

    /// <summary>
    /// The five zeros let an effect read more numbers than the test gives: Hit(1000) yields the
    /// damage type, 1000 and then the zeros.
    /// </summary>
    public static SkillEffect Effect(SkillEffectType type, params int[] values) =>
        new(type, SkillEffectTargetType.Opponent, SkillEffectRangeType.Select) { Turn = 2,
            Values = [.. values, 0, 0, 0, 0, 0] };

    public static SkillEffect Hit(int rate) => Effect(SkillEffectType.ApplyDamage, (int)DamageType.Rate, rate);

    public static SkillEffect Inflict(StateType state, params int[] values) =>
        Effect(SkillEffectType.AddState, [(int)state, .. values]);

    /// <summary>
    /// The target comes from the first effect alone, so an empty list of effects throws.
    /// </summary>
    public static SkillData Skill(params ISkillEffect[] effects) => new()
    {
        SkillID = 7, Name = "Skill", Effects = effects,
        Target = SkillTargetTypeExtensions.GetSkillTargetType(effects[0].Target, effects[0].Range)
    };

    public static SkillData Help(SkillEffect effect) => Skill(effect with { Target = SkillEffectTargetType.Proponent });

    public static PassiveSkillData PassiveSkill(
        SkillPassiveTriggerType trigger, SkillPassiveEffectType effect, int value, int when = 0) =>
        new(1, "Passive", trigger, when, SkillEffectTargetType.Self, SkillEffectRangeType.Self, effect, value);

    /// <summary>
    /// The sign of rate goes in as the first argument and its size as the amount, so -300 becomes
    /// false and 300.
    /// </summary>
    public static void Buff(ICharacterStatus unit, eStatusType type, int rate, int id = 1, int turns = 2) =>
        AddBuff.AddBuffImmediately(rate > 0, unit, id, type, new(Math.Abs(rate)), turns);

    public static StateType[] StatesOf(ICharacterStatus unit) =>
        [.. unit.States.GetStates().Select(state => state.Type)];

    /// <summary>The events of one turn in which a unit acts, without any action.</summary>
    public static IViewCommand PassTurn(ICharacterStatus unit) => new SerialViewCommand(
    [
        .. new[]
        {
            unit.Events.CharacterInputBeginEffect, unit.Events.CharacterInputBegin, unit.Events.CharacterTurnBegin,
            unit.Events.BeforeAction, unit.Events.AfterAction, unit.Events.TurnEnd
        }.Select(moment => moment.Execute())
    ]);

    public CharacterStatus Friend(CharacterData? data = null) => Join(friends, Team.Friend, data);

    public CharacterStatus Enemy(CharacterData? data = null) => Join(enemies, Team.Enemy, data);

    public IViewCommand Use(ICharacterStatus user, ISkillEffect effect, ICharacterStatus target) =>
        Use(user, Skill(effect), target);

    public IViewCommand Use(ICharacterStatus user, ISkillData skill, ICharacterStatus target) =>
        Use(user, new CharacterSkill(skill), target);

    public IViewCommand Use(ICharacterStatus user, ICharacterSkill skill, ICharacterStatus target) =>
        new UseSkillInput(skill, user, target).Execute(Battle, out _);

    CharacterStatus Join(List<ICharacterStatus> side, Team team, CharacterData? data)
    {
        // The count is read before the unit is added, so the first friend is F1 and the second
        // enemy E2. This replaces the name in the data, and tests compare it.
        var name = $"{(team == Team.Friend ? "F" : "E")}{side.Count + 1}";
        var unit = new CharacterStatus(team, side.Count + 1, (data ?? Plain) with { Name = name }, Dice);
        side.Add(unit);
        return unit;
    }
}

/// <summary>Gives the numbers that it was loaded with, and after those the middle of each range.</summary>
sealed class Dice : IRandom
{
    readonly Queue<int> loaded = [];

    public float Real { get; set; } = 1;
    public int Draws { get; private set; }

    public void Load(params int[] numbers) => Array.ForEach(numbers, loaded.Enqueue);

    /// <summary>
    /// A loaded number is handed out as it is, even outside the range. Without one, Range(0, 4)
    /// gives 2, and a limit below least counts as least, so Range(5, 3) gives 5.
    /// </summary>
    public int Range(int least, int limit)
    {
        Draws++;
        return loaded.TryDequeue(out var number) ? number : (least + Math.Max(least, limit)) / 2;
    }

    /// <summary>
    /// Gives Real whatever the bounds are, and neither takes a loaded number nor counts as a draw.
    /// </summary>
    public float Range(float least, float most) => Real;
}

static class Shown
{
    public static T[] All<T>(this IViewCommand commands) => [.. commands.Leaves().OfType<T>()];

    public static int Lost(this ICharacterStatus unit) => unit.Params.MaxHP.Value - unit.HP;
}

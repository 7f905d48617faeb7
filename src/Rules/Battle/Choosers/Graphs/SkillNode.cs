namespace Nerith.Battle.NodeFiles;

/// <summary>Draws one of its usable skills by weight, and aims it at the first who fits.</summary>
public sealed class SkillNode(params Skill[] skills) : NodeProperty
{
    /// <summary>Draws an entry by its weight. It is the first one if the weights add up to nothing.</summary>
    public static Skill Choose(IReadOnlyList<Skill> entries, IRandom random)
    {
        var drawn = random.Range(0f, 1f) * entries.Sum(static entry => entry.Percentage);
        return entries[Math.Max(RandomDraws.IndexOf((int)drawn, entries.Select(static entry => entry.Percentage)), 0)];
    }

    public override void OnEvaluate(NodeActorbase actor)
    {
        var root = (SkillRootActorbase)actor;
        var unit = root.ActiveCharacter;
        var usable = Array.FindAll(skills, entry => entry.Evaluate(root.Context, unit));
        var skill = usable.Length > 0 ? unit.Skills[Choose(usable, unit.Random).Index] : null;
        root.OnResult(skill is null
            ? null
            : new(skill, unit, SkillTargetUtility.Candidates(root.Context.Status, unit, skill.Data)[0]));
    }
}

/// <summary>A skill that may be drawn in a state of a graph.</summary>
/// <param name="Index">Its slot among the unit's skills.</param>
/// <param name="Percentage">Its weight in the draw.</param>
public sealed record Skill(int Index, int Percentage, SkillCondition Condition, bool EnabledCoolTime = false);

/// <summary>When a skill may be drawn, and whom it is aimed at.</summary>
/// <param name="Value">The parameter that is compared, or the id that is looked for.</param>
public sealed record SkillCondition(ConditionType ConditionType = default, TargetType TargetType = default, int Value = 0);

/// <summary>What a skill of a graph waits for.</summary>
public enum ConditionType
{
    Random, Status_Lowest, Status_Highest, HP_Greater, HP_Less, BadStatus, Debuff, Buff, AttackSelf,
    AttackProponent, AttackLeader, Role, ProponentAim, AimProponent, Dead
}

/// <summary>Whom a skill of a graph may be aimed at.</summary>
public enum TargetType { Opponent, Proponent, Self, Boss, Id }

/// <summary>Judges the skills of a graph in a battle.</summary>
public static class SkillExtensions
{
    /// <summary>Whether an entry can be used now. One whose kind of condition has no model never can.</summary>
    public static bool Evaluate(this Skill skill, IBattleContext context, ICharacterStatus activeCharacter) =>
        ModelCondition.For(skill, context, activeCharacter)?.Evaluate() ?? false;

    /// <summary>Whether the entry's condition finds a target.</summary>
    public static bool Select(this Skill skill, IBattleContext context, ICharacterStatus activeCharacter) =>
        ModelCondition.For(skill, context, activeCharacter) is { } condition && condition.Evaluate() &&
            condition.Select() is not null;
}

/// <summary>A condition by itself narrows nothing; its <see cref="ModelCondition"/> does.</summary>
public static class SkillConditionExtensions
{
    public static ICharacterStatus GetTarget(this SkillCondition condition, IEnumerable<ICharacterStatus> characters) =>
        characters.First();

    public static bool IsTarget(this SkillCondition condition, IEnumerable<ICharacterStatus> characters) => true;
}

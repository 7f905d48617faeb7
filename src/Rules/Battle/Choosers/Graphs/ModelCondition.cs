namespace Nerith.Battle.NodeFiles;

/// <summary>Evaluates one skill entry of a node, and ranks the units that it could be aimed at.</summary>
public abstract record ModelCondition(Skill Skill, IBattleContext Context, ICharacterStatus ActiveCharacter) : IModelCondition
{
    public static ModelCondition? For(
        Skill skill, IBattleContext context, ICharacterStatus unit) => skill.Condition.ConditionType switch
    {
        ConditionType.Random => new Random(skill, context, unit),
        ConditionType.Status_Lowest => new StatusLowest(skill, context, unit),
        ConditionType.Status_Highest => new StatusHightest(skill, context, unit),
        _ => null
    };

    public bool Evaluate() => ActiveCharacter.Skills.ElementAtOrDefault(Skill.Index) is { } skill &&
        (!Skill.EnabledCoolTime || ActiveCharacter.HasExpiredCoolTime(skill)) && Candidates().Count > 0;

    public ICharacterStatus? Select()
    {
        var ranked = Rank(Candidates()).ToList();
        return ranked.Find(unit => Skill.Condition.TargetType switch
        {
            TargetType.Id => unit.Data.CharacterID == Skill.Condition.Value,
            TargetType.Boss => unit.Data.Type > (int)EnemyType.Mob,
            _ => true
        }) ?? ranked.FirstOrDefault();
    }

    protected abstract IEnumerable<ICharacterStatus> Rank(List<ICharacterStatus> candidates);

    /// <summary>The number by which units are compared: points, thousandths, or that of the element.</summary>
    protected int Measure(ICharacterStatus unit) => ValueOf(unit, (ParameterType)Skill.Condition.Value);

    static int ValueOf(ICharacterStatus unit, ParameterType type) => type switch
    {
        ParameterType.Res => unit.Params.RES.Value.Int,
        ParameterType.InitialSP => unit.Params.ISP.Value,
        ParameterType.RecoverySP => unit.Params.RSP.Value,
        ParameterType.Element => (int)unit.ELM,
        ParameterType.Ctr => unit.Params.CTR.Value.Int,
        ParameterType.CDamage => unit.Params.CDAM.Value.Int,
        >= ParameterType.MaxHP and <= ParameterType.Spd =>
            ((IParam<int>)unit.Params.GetParamByType((eStatusType)type)).Value,
        _ => 0
    };

    List<ICharacterStatus> Candidates() =>
        SkillTargetUtility.Candidates(Context.Status, ActiveCharacter, ActiveCharacter.Skills[Skill.Index].Data);
}

/// <summary>Keeps the units in their team's order.</summary>
public sealed record Random(Skill Skill, IBattleContext Context, ICharacterStatus ActiveCharacter)
    : ModelCondition(Skill, Context, ActiveCharacter)
{
    protected override IEnumerable<ICharacterStatus> Rank(List<ICharacterStatus> candidates) => candidates;
}

/// <summary>Aims at the unit whose parameter is the highest.</summary>
public sealed record StatusHightest(Skill Skill, IBattleContext Context, ICharacterStatus ActiveCharacter)
    : ModelCondition(Skill, Context, ActiveCharacter)
{
    protected override IEnumerable<ICharacterStatus> Rank(List<ICharacterStatus> candidates) =>
        candidates.OrderByDescending(Measure);
}

/// <summary>Aims at the unit whose parameter is the lowest.</summary>
public sealed record StatusLowest(Skill Skill, IBattleContext Context, ICharacterStatus ActiveCharacter)
    : ModelCondition(Skill, Context, ActiveCharacter)
{
    protected override IEnumerable<ICharacterStatus> Rank(List<ICharacterStatus> candidates) =>
        candidates.OrderBy(Measure);
}

/// <summary>Whether a skill of a graph can be used now, and on whom.</summary>
public interface IModelCondition
{
    Skill Skill { get; }
    IBattleContext Context { get; }
    ICharacterStatus ActiveCharacter { get; }

    /// <summary>Whether the skill exists, is ready if it has to be, and has somebody to aim at.</summary>
    bool Evaluate();

    /// <summary>The boss or the unit with the wanted id if there is one, or else the first in rank.</summary>
    ICharacterStatus? Select();
}

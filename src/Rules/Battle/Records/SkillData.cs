namespace Nerith.Battle;

/// <summary>A skill as a battle knows it: its numbers are those of its level.</summary>
public sealed record SkillData : ISkillData
{
    /// <summary>The attack that every heroine has, first among her skills.</summary>
    public const int BasicAttackID = 1;

    public int SkillID { get; init; }
    public string Name { get; init; } = "";
    public string Motion { get; init; } = "";
    public string Title { get => field ?? Name; init; }
    public string Description { get; init; } = "";
    public int Level { get; init; }
    public int SP { get; init; }
    public int AP { get; init; }
    public int CoolTime { get; init; }
    public SkillType Type { get; init; } = SkillType.Skill;
    public SkillCategory Category { get; init; }
    public SkillTargetType Target { get; init; }
    public SkillTargetIncludeOwn TargetIncludeOwn { get; init; } = SkillTargetIncludeOwn.Yes;
    public SkillTargetConditionType TargetCondition { get; set; } = SkillTargetConditionType.HP_Greater_Zero;
    public SkillTargetAlternativeType TargetAlternative { get; init; } = SkillTargetAlternativeType.ByHP;
    public SkillDispTargetType DispTarget { get; init; }
    public SkillRank Rarity { get; init; }
    public ISkillEffect[] Effects { get; init; } = [];
}

/// <summary>What never changes of a skill: its price, its targets and its effects.</summary>
public interface ISkillData
{
    int SkillID { get; }
    string Name { get; }

    /// <summary>The name of the skill's show.</summary>
    string Motion { get; }

    string Title { get; }
    string Description { get; }
    int Level { get; }

    /// <summary>The charge that a use needs.</summary>
    int SP { get; }

    int AP { get; }

    /// <summary>How many actions its owner has to take before the skill can be used again.</summary>
    int CoolTime { get; }

    SkillType Type { get; }
    SkillCategory Category { get; }
    SkillTargetType Target { get; }
    SkillTargetIncludeOwn TargetIncludeOwn { get; }
    SkillTargetConditionType TargetCondition { get; set; }
    SkillTargetAlternativeType TargetAlternative { get; }
    SkillDispTargetType DispTarget { get; }
    SkillRank Rarity { get; }
    ISkillEffect[] Effects { get; }
}

/// <summary>One effect of a skill.</summary>
public sealed record SkillEffect(SkillEffectType Type, SkillEffectTargetType Target, SkillEffectRangeType Range)
    : ISkillEffect
{
    public int EventID { get; init; }
    public eElementType Element { get; init; }
    public int Turn { get; init; }
    public int[] Values { get; init; } = [];
}

/// <summary>One thing that a skill does.</summary>
public interface ISkillEffect
{
    /// <summary>The event of the show at which it is seen.</summary>
    int EventID { get; }

    SkillEffectType Type { get; }
    SkillEffectTargetType Target { get; }
    SkillEffectRangeType Range { get; }
    eElementType Element { get; }
    int Turn { get; }

    /// <summary>
    /// The numbers of the effect. The summary of each <see cref="ModelCommand"/> tells what they mean for its effect.
    /// </summary>
    int[] Values { get; }
}

/// <summary>What rules and display ask of a skill or of its effects.</summary>
public static class SkillEffectExtensions
{
    /// <summary>The SP that a use takes. The basic attack is free, and so is the assist, who steps in once.</summary>
    public static int Price(this ISkillData skill) => skill.Type == SkillType.Skill ? skill.SP : 0;

    public static bool HasEffect(this ISkillData skill, SkillEffectType type)
    {
        foreach (var effect in skill.Effects)
            if (effect.Type == type)
                return true;
        return false;
    }

    public static bool IsDamageEffect(this ISkillEffect effect) => effect.Type == SkillEffectType.ApplyDamage;
}

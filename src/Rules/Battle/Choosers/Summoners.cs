namespace Nerith.Battle;

/// <summary>Bosses that come in pairs and summon each other back.</summary>
static class Summoners
{
    /// <summary>The summons when the partner has fallen, or else any other skill. Null when there is none.</summary>
    public static UseSkillInput? Choose(IBattleStatus status, ICharacterStatus boss, ICharacterStatus partner)
    {
        if (partner.IsAlive() || Array.Find(boss.Skills, IsSummon) is not { } summon)
            return AnyAtAnybody(status, boss, Array.FindAll(boss.Skills, IsNotSummon));
        summon.Data.TargetCondition = SkillTargetConditionType.HP_Equal_Zero;
        return new(summon, boss, partner);
    }

    /// <summary>One of these skills at one of the side that it is aimed at, the fallen included.</summary>
    public static UseSkillInput? AnyAtAnybody(IBattleStatus status, ICharacterStatus user, ICharacterSkill[] skills)
    {
        if (skills.Length == 0)
            return null;
        var skill = user.Random.Pick(skills);
        return new(skill, user, user.Random.Pick(status.SideAimedAt(user, skill.Data)));
    }

    static bool IsSummon(ICharacterSkill skill) => skill.Data.HasEffect(SkillEffectType.Summons);

    static bool IsNotSummon(ICharacterSkill skill) =>
        skill.Data.Effects.Any(static effect => effect.Type != SkillEffectType.Summons);
}

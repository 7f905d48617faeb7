namespace Nerith.Battle;

/// <summary>Bosses that come in pairs and summon each other back.</summary>
static class Summoners
{
    /// <summary>Summons the partner if it has fallen, or else uses any other skill. Null if there is none.</summary>
    public static UseSkillInput? Choose(IBattleStatus status, ICharacterStatus boss, ICharacterStatus partner)
    {
        if (partner.IsAlive() || Array.Find(boss.Skills, IsSummon) is not { } summon)
            return AnyAtAnybody(status, boss, Array.FindAll(boss.Skills, IsNotSummon));
        summon.Data.TargetCondition = SkillTargetConditionType.HP_Equal_Zero;
        return new(summon, boss, partner);
    }

    /// <summary>Uses one of these skills on any unit of the side that it is aimed at, the fallen included.</summary>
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

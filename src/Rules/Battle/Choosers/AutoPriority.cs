namespace Nerith.Battle.Algo;

/// <summary>
/// How soon automatic play tries a skill. Chance decides between equals, and each skill keeps the target that the chooser's rules
/// give it, so a heroine picks the best of what she could do anyway.
/// </summary>
enum AutoPriority
{
    /// <summary>It saves whoever is in the greatest danger.</summary>
    Rescue,

    /// <summary>It heals somebody else who needs it.</summary>
    Help,

    Usual,

    /// <summary>Most of the blow would be lost, or it would wake who had better sleep on.</summary>
    Waste,

    /// <summary>The user would hurt herself, and lose SP besides.</summary>
    Harm
}

static class AutoPriorities
{
    /// <summary>The share of a blow, in thousandths, that a shell has to take to make a skill a waste.</summary>
    const int ThickShell = 500;

    /// <param name="target">Whom the skill would be aimed at; null if chance decides that.</param>
    public static AutoPriority Of(IBattleStatus status, ICharacterStatus user, ISkillData skill, ICharacterStatus? target)
    {
        if (target?.IsDead() == true && (skill.HasEffect(SkillEffectType.Resurrection) || skill.HasEffect(SkillEffectType.Summons)))
            return AutoPriority.Rescue;
        if (skill.HasEffect(SkillEffectType.Recover))
            return OfHeal(status, user, skill, target);
        if (target is null || skill.Target.GetTeam() == TargetTeam.Proponent)
            return AutoPriority.Usual;
        if (skill.Target.IsSelectable())
            return OfBlow(status, user, skill, target);

        // A blow on all is worth it as soon as it hurts one of them, but not if another throws it back or is woken.
        var struck = status.SideAimedAt(user, skill).Where(static unit => unit.IsAlive()).ToList();
        return struck.Exists(unit => unit.ThrowsBack(skill.Type) || IsBetterAsleep(status, unit))
            ? struck.Max(unit => OfBlow(status, user, skill, unit))
            : struck.Min(unit => OfBlow(status, user, skill, unit));
    }

    static AutoPriority OfHeal(IBattleStatus status, ICharacterStatus user, ISkillData skill, ICharacterStatus? target)
    {
        var weakest = status.ProponentsOf(user).Where(static unit => unit.IsAlive()).MinBy(CharacterStatusExtensions.HPRatio);
        if (weakest?.IsHalfHP() != true)
            return AutoPriority.Waste;
        // One that is aimed at the fallen goes to the weakest.
        return !skill.Target.IsSelectable() || target == weakest || target?.IsDead() == true ? AutoPriority.Rescue : AutoPriority.Help;
    }

    static AutoPriority OfBlow(IBattleStatus status, ICharacterStatus user, ISkillData skill, ICharacterStatus target)
    {
        if (skill.Type == SkillType.Normal)
            return target.ThrowsBack(skill.Type) || IsBetterAsleep(status, target) ? AutoPriority.Waste : AutoPriority.Usual;
        // Only skills break a mirror that lets plain attacks pass, so the cheapest has to.
        if (target.ThrowsBack(skill.Type))
            return !target.ThrowsBack(SkillType.Normal) && IsCheapest(user, skill) ? AutoPriority.Usual : AutoPriority.Harm;
        var isClosed = target.States.GetStates().OfType<Barrier>().Any(static shell => shell.Rate >= ThickShell);
        return isClosed || IsBetterAsleep(status, target) || IsResisted(skill, target) && HasBetterElement(user, target)
            ? AutoPriority.Waste
            : AutoPriority.Usual;
    }

    static bool IsCheapest(ICharacterStatus user, ISkillData skill) =>
        Array.TrueForAll(BlowsOf(user), other => skill.SP <= other.Data.SP);

    static bool HasBetterElement(ICharacterStatus user, ICharacterStatus target) =>
        Array.Exists(BlowsOf(user), other => user.CanUseSkill(other) && !IsResisted(other.Data, target));

    static bool IsResisted(ISkillData skill, ICharacterStatus target) => skill.Effects[0].Element.Compare(target.ELM) < 0;

    static ICharacterSkill[] BlowsOf(ICharacterStatus user) =>
        Array.FindAll(user.TakeBySkills(), static skill => skill.Data.Target.GetTeam() == TargetTeam.Opponent);

    /// <summary>Whether an enemy sleeps while others of its side are awake.</summary>
    static bool IsBetterAsleep(IBattleStatus status, ICharacterStatus enemy) => IsAsleep(enemy)
        && status.ProponentsOf(enemy).Any(static other => other.IsAlive() && !IsAsleep(other));

    static bool IsAsleep(ICharacterStatus unit) => unit.States.HavingStateByType(StateType.Sleep);
}

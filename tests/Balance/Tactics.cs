namespace Nerith.Balance;

/// <summary>
/// How an attentive player commands a party: raises and heals in time, shields the party from a great attack or breaks the boss
/// before it, strikes at weaknesses, keeps the strongest blow for a broken enemy and the weakest for a mirror. The player also knows what
/// an ordinary enemy does: lets sleepers sleep, fells first who helps the others, and strikes through who is covered.
/// </summary>
static class Tactics
{
    /// <summary>The share of HP below which a friend is healed; more when a great attack is about to come.</summary>
    const float Hurt = 0.45f, HurtBeforeGreatAttack = 0.75f;

    /// <summary>How much the death of an enemy counts, and breaking one, as shares of its HP.</summary>
    const float Death = 0.4f, Break = 0.15f, BreakBeforeGreatAttack = 0.6f;

    /// <summary>What it counts to wear down what is left of a gauge, so that the next blow may empty it, against emptying it.</summary>
    const float Progress = 0.6f;

    /// <summary>What it is worth, as a share of HP, to waste a blow on a mirror, so that the next ones pass.</summary>
    const float Opening = 0.15f;

    /// <summary>What it costs, as a share of HP, to wake a sleeper or to provoke who is known for that, without felling it.</summary>
    const float Provocation = 0.35f;

    /// <summary>
    /// How much more a blow is worth at an enemy that helps the others, and at one that does the party no harm or is
    /// burning out.
    /// </summary>
    const float Helper = 1.5f, Harmless = 0.5f;

    /// <summary>A blow that is stronger against a broken enemy waits for that.</summary>
    const float Patience = 0.6f;

    public static void Answer(CommandWanted turn)
    {
        var ready = turn.Actor.Skills.Where(turn.Actor.CanUseSkill).Where(skill => turn.Candidates(skill).Count > 0).ToList();
        var foes = turn.Status.Enemies.Statuses.GetIsAliveCharacters().ToList();
        if (foes.Count == 0)
            return;
        var isGreatAttackNear = foes.Exists(static foe => foe.IsSpecialActionNext() && foe.ChargedSkill()?.Target.GetTeam() == TargetTeam.Opponent);

        if (ready.Find(static skill => skill.Data.HasEffect(SkillEffectType.Resurrection) || skill.Data.HasEffect(SkillEffectType.Summons))
            is { } revival && turn.Candidates(revival).Find(CharacterStatusExtensions.IsDead) is { } fallen)
        {
            turn.Answer(revival, fallen);
            return;
        }
        var weakest = turn.Status.Friends.Statuses.GetIsAliveCharacters().MinBy(CharacterStatusExtensions.HPRatio)!;
        if (weakest.HPRatio() < (isGreatAttackNear ? HurtBeforeGreatAttack : Hurt)
            && ready.Find(static skill => skill.Data.HasEffect(SkillEffectType.Recover)) is { } cure
            && (turn.Candidates(cure).Contains(weakest) || !cure.Data.Target.IsSelectable()))
        {
            turn.Answer(cure, turn.Candidates(cure).Contains(weakest) ? weakest : turn.Candidates(cure)[0]);
            return;
        }
        var isLongFight = foes.Exists(static foe => foe.IsBoss());
        if (isLongFight && ready.Find(skill => IsNewBlessing(skill.Data, turn.Actor)) is { } blessing)
        {
            turn.Answer(blessing, turn.Candidates(blessing)[0]);
            return;
        }

        // The assist costs no turn, so she steps in as soon as a boss is there.
        var helper = turn.Status.Assist is { AssistType: FriendAssistType.Available } assist && isLongFight ? assist : null;
        var blows =
            from skill in helper is null ? ready : [.. helper.Skills.Where(static skill => skill.Assist), turn.Actor.Skills[0]]
            where skill.Data.Target.GetTeam() == TargetTeam.Opponent
            from target in foes
            select (Skill: skill, Target: target, Worth: Worth(skill.Assist ? helper! : turn.Actor, skill.Data, target, foes));
        var best = blows.MaxBy(static blow => blow.Worth);
        turn.Answer(best.Skill, best.Target);
    }

    /// <summary>Whether a skill strengthens or shields the party, and does not do so already.</summary>
    static bool IsNewBlessing(ISkillData skill, ICharacterStatus user) => skill.Target.GetTeam() == TargetTeam.Proponent
        && skill.Effects[0] switch
        {
            { Type: SkillEffectType.AddBuff, Values: var values } => user.Params.GetParamByType((eStatusType)values[1])
                .Side(BuffCategory.Buff).FirstOrDefault(buff => buff.Id == skill.SkillID && !buff.Duration.HasExpired) is null,
            { Type: SkillEffectType.AddState, Values: var values } => !user.States.HavingStateByType((StateType)values[0]),
            _ => false
        };

    static float Worth(ICharacterStatus striker, ISkillData skill, ICharacterStatus selected, List<ICharacterStatus> foes)
    {
        var hit = skill.Effects.Where(static effect => effect.Type is SkillEffectType.ApplyDamage or SkillEffectType.PursuitBreak)
            .Where(static effect => effect.Values[0] == (int)DamageType.Rate).ToList();
        var waits = hit.Exists(static effect => effect.Type == SkillEffectType.PursuitBreak)
            && selected.IsBoss() && !selected.IsBroken() ? Patience : 1;
        return waits * hit.Sum(effect => (effect.Range == SkillEffectRangeType.All ? foes : [selected])
            .Sum(target => Worth(striker, skill, effect, target, foes)));
    }

    /// <summary>What a hit is worth, in HP.</summary>
    static float Worth(ICharacterStatus striker, ISkillData skill, ISkillEffect effect, ICharacterStatus target, List<ICharacterStatus> foes)
    {
        var damage = Damage(striker, effect, target);
        target = target.GuardianAmong(foes) ?? target;
        var maxHP = target.Params.MaxHP.Value;
        if (target.States.GetStates().OfType<Retaliation>().FirstOrDefault() is { } mirror && mirror.Answers(skill.Type))
            return (mirror.DurationType == DurationType.Times ? Opening * maxHP : 0)
                - damage - mirror.Rate / 1000f * (striker.Params.PATK.Value + striker.Params.MATK.Value);
        if (target.States.GetStates().OfType<Battle.Barrier>().FirstOrDefault() is { } shell)
            damage *= 1 - shell.RateFor(skill.Type) / 1000f;

        var worth = MathF.Min(damage, target.HP) + (damage >= target.HP ? Death * maxHP : 0);
        if (!target.IsBoss())
            worth = worth * Weight(target) - (damage < target.HP && IsProvoked(target, damage, foes) ? Provocation * maxHP : 0);
        var gauge = damage / maxHP * 1000 / 3 * (effect.Element.Compare(target.ELM) > 0 ? 2 : 1);
        if (!target.IsBroken() && damage < target.HP)
            worth += maxHP * (target.IsSpecialActionNext() ? BreakBeforeGreatAttack : Break)
                * (gauge >= target.BreakPoint ? 1 : Progress * gauge / target.BreakPoint);
        return worth;
    }

    static float Weight(ICharacterStatus foe)
    {
        if (foe.States.GetStates().OfType<Burn>().Any(burn => burn.User == foe))
            return Harmless;
        if (foe.ChargedSkill() is not { } special || special.Target.GetTeam() == TargetTeam.Opponent || special.Target.IsSelf())
            return 1;
        return special.Effects.Any(static effect => effect is { Type: SkillEffectType.Recover, Target: SkillEffectTargetType.Opponent })
            ? Harmless : Helper;
    }

    /// <summary>
    /// Whether a blow wakes a sleeper before its companions have fallen, or wounds an enemy just so much that it
    /// strikes back.
    /// </summary>
    static bool IsProvoked(ICharacterStatus foe, float damage, List<ICharacterStatus> foes)
    {
        if (foe.States.HavingStateByType(StateType.Sleep))
            return foes.Exists(static other => !other.States.HavingStateByType(StateType.Sleep));
        var left = (foe.HP - damage) / foe.Params.MaxHP.Value * 1000;
        return !foe.IsBroken() && foe.EnemyPassive.StagesAhead.Any(stage => stage <= foe.LifeInThousandths() && left < stage);
    }

    static float Damage(ICharacterStatus striker, ISkillEffect effect, ICharacterStatus target)
    {
        var rates = effect.Type == SkillEffectType.PursuitBreak && target.IsBroken() ? 3 : 1;
        var physical = striker.Params.PATK.Value * effect.Values[rates] * 500f / (500 + target.Params.PDEF.Value);
        var magical = striker.Params.MATK.Value * effect.Values[rates + 1] * 500f / (500 + target.Params.MDEF.Value);
        return (physical + magical) / 1000 * effect.Element.RateElement(target.ELM).Float;
    }
}

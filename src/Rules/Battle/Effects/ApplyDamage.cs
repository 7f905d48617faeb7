using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// A hit. Values: the kind of damage; the physical and the magical rate; the same two for a pursuit of a broken target.
/// </summary>
public sealed class ApplyDamage(
    ISkillEffect effect, ICharacterStatus user, ICharacterStatus target, IBattleContext context, SkillType skillType)
    : ModelCommand(effect, user, target)
{
    const int MaxDamage = 99999;

    /// <summary>The defence that halves an attack.</summary>
    const float HalvingDefense = 500;

    /// <summary>The damage for each debuff or bad state of the target, in thousandths of the maximum HP.</summary>
    const int SharePerAilment = 30;

    /// <summary>A hit takes one break point for every three thousandths of the target's maximum HP.</summary>
    const int SharePerBreakPoint = 3;

    /// <summary>
    /// The most that a plain attack, and a skill, take of a break gauge. No blow breaks an enemy alone, so that breaking it in time
    /// is a plan.
    /// </summary>
    static readonly Permillage plainShare = new(400), skillShare = new(600);

    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag) => target.IsDead()
        ? ViewCommand.Null
        : (DamageType)effect.Values[0] switch
        {
            DamageType.Rate => Rate(result),
            DamageType.ByMaxHP => ByMaxHP(result),
            DamageType.ByDebuffNum => ByDebuffNum(),
            DamageType.Reversal => Reverse(result),
            var type => throw Unknown.Value(type)
        };

    static float Power(IParam<int> attack, IParam<int> defense, Permillage rate) =>
        HalvingDefense / (defense.Value + HalvingDefense) * attack.Value * rate;

    SerialViewCommand Rate(UseSkillInput.Result result)
    {
        result.IsCritical = result.IsCritical || user.Params.CTR.Value.Draw(user.Random);
        var commands = RaisePassives(result);

        var rates = effect.Type == SkillEffectType.PursuitBreak && target.IsBroken() ? 3 : 1;
        var physical = Power(user.Params.PATK, target.Params.PDEF, RateAt(rates));
        var magical = Power(user.Params.MATK, target.Params.MDEF, RateAt(rates + 1));
        var element = effect.Element.RateElement(target.ELM);
        var resist = MathF.Max(1 - target.Resists.RateResistByType(effect.Element).Float, 0);
        var critical = result.IsCritical ? user.Params.CDAM.Value : Permillage.Zero;
        var random = user.Random.Range(GameDefine.MIN_DAMAGE_RANDOM, GameDefine.MAX_DAMAGE_RANDOM);

        // Single precision: another grouping gives other last digits.
        var damage = random * (resist * ((magical + physical) * element) * (1 + critical.Float));
        commands.Add(Strike((int)MathF.Min(MathF.Floor(damage), MaxDamage), result));
        return commands;
    }

    SerialViewCommand ByMaxHP(UseSkillInput.Result result)
    {
        result.IsCritical = false;
        var commands = RaisePassives(result);
        commands.Add(Strike(Math.Min(RateAt(1).Of(target.SharedLife()), MaxDamage), result, isByElement: false));
        return commands;
    }

    /// <summary>
    /// Turns the target's life upside down: it has left what it had lost, but so many thousandths at least. No shell and no guardian
    /// stands between it and that, and it breaks nothing.
    /// </summary>
    ParallelViewCommand Reverse(UseSkillInput.Result result)
    {
        var maxHP = target.Params.MaxHP.Value;
        var change = Math.Max(maxHP - target.HP, RateAt(1).Of(maxHP)) - target.HP;
        result.IsDamage = change < 0;
        result.IsRecover = change > 0;
        result.Damage = Math.Max(0, -change);
        return change < 0
            ? new(target.SubtractHP(-change, user, context).command, new ShowNumberText(target, -change, NumberEffect.Normal))
            : new(target.AddHP(change).command, new ShowNumberText(target, change, NumberEffect.HP, IsRecover: true),
                new PlayVFX(target, VFXID.RecoveryHP));
    }

    /// <summary>
    /// Turns the target's debuffs and bad states into damage. It has no cap, breaks nothing and counts in no statistic.
    /// </summary>
    ParallelViewCommand ByDebuffNum()
    {
        var ailments = target.Params.GetBuffCountByCategory(BuffCategory.Debuff) +
            target.States.GetStateCountByCategory(StateCategory.Bad);
        target.Params.ResetAllDebuff();
        var commands = new ParallelViewCommand { target.States.RemoveStatesByType(StateCategory.Bad) };
        var damage = Deal((int)(target.SharedLife() * new Permillage(ailments * SharePerAilment)), commands);
        commands.Add(new ShowNumberText(target, damage, NumberEffect.Normal));
        return commands;
    }

    /// <summary>
    /// Applies the passives that a hit raises on both sides. They take effect at once, and so change this very hit.
    /// </summary>
    SerialViewCommand RaisePassives(UseSkillInput.Result result)
    {
        var commands = new SerialViewCommand { Raise(target, SkillPassiveTriggerType.Damage) };
        if (result.IsCritical)
            commands.Add(Raise(user, SkillPassiveTriggerType.CriticalDamage));
        return commands;

        IViewCommand Raise(ICharacterStatus unit, SkillPassiveTriggerType trigger) =>
            unit.ApplyPassive(context.BattleData.currentTurnNum, trigger, context.Status.ProponentsOf(unit));
    }

    /// <param name="isByElement">Whether the elements of both have changed the damage. Else its number says nothing of them.</param>
    ParallelViewCommand Strike(int damage, UseSkillInput.Result result, bool isByElement = true)
    {
        var commands = new ParallelViewCommand();
        var advantage = effect.Element.Compare(target.ELM);
        result.IsDamage = true;
        result.IsWeek = advantage > 0;
        var ward = WardOfTarget();
        result.Damage = Deal(AfterLastStand(damage), commands);
        if (target.Team == Team.Enemy)
        {
            var most = skillType == SkillType.Normal ? plainShare : skillShare;
            result.Break = Math.Min(BreakPoints(result.Damage) * (result.IsWeek ? 2 : 1), most.Of(target.CurrentMaxBreakPoint));
            commands.Add(target.SubtractBreakPoint(result.Break, user).command);
        }

        var look = (isByElement ? advantage : 0) switch
        {
            // Nothing is weak that another unit has taken the hit for.
            > 0 when result.Damage > 0 => NumberEffect.Week,
            < 0 => NumberEffect.Resist,
            _ => result.IsCritical ? NumberEffect.Critical : NumberEffect.Normal
        };
        commands.Add(new ShowNumberText(target, result.Damage, look)
        {
            IsCritical = result.IsCritical, Ward = result.Damage == 0 ? ward : StateType.None
        });
        if (target.IsAlive() && result.Break > 0)
            commands.Add(ShowNumberText.OnlyBreakGauge(target, user));
        commands.Add(new ShowFyrexInstance(target, effect.Element));
        return commands;
    }

    /// <summary>Whether somebody takes the target's hits, or the target throws them back.</summary>
    StateType WardOfTarget() =>
        target.ThrowsBack(skillType) ? StateType.ReflectAll
        : target.GuardianAmong(context.Status.ProponentsOf(target)) is not null ? StateType.Sacrifice
        : StateType.None;

    /// <summary>
    /// Limits the damage of a hit. A passive skill leaves the target one HP, once. A monster that
    /// reacts to breaks or falls and has not been hurt keeps a quarter of its HP, so that it acts at least once.
    /// </summary>
    int AfterLastStand(int damage)
    {
        if (target.EnemyPassive is { KeepsCharge: true } or { AnswerToFall: > 0 } && target.HP == target.Params.MaxHP.Value)
            return Math.Min(damage, target.HP - target.HP / 4);
        if (damage < target.HP || target.HP < 2 || !target.HasPassive(SkillPassiveEffectType.LastStand))
            return damage;
        target.RemovePassive(SkillPassiveEffectType.LastStand);
        return target.HP - 1;
    }

    /// <summary>
    /// Deals a hit after the states of both units have changed it, and returns the damage that the target took.
    /// </summary>
    int Deal(int damage, ParallelViewCommand commands)
    {
        commands.Add(user.Delegates.GetDamageApply.Execute(damage));
        commands.Add(target.Delegates.GetDamageApplied.Execute(user, skillType, damage, ref damage));
        commands.Add(target.SubtractHP(damage, user, context).command);
        return damage;
    }

    int BreakPoints(int damage)
    {
        long maxHP = target.Params.MaxHP.Value;
        return maxHP > 0 ? (int)(damage * 1000L / (maxHP * SharePerBreakPoint)) : 0;
    }
}

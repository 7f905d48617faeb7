/*
 * Carries out one skill of one unit. Execute applies the rules at once and gathers view commands
 * that show the outcome in the order in which they were added. After the start of the turn it
 * settles the target, pays, raises the passives for attacking and calls Perform, which applies
 * each effect to its targets through model commands and ties their views to the skill's show. Each
 * model command reports in a Result, from which the counters in BattleData are kept. Running
 * Execute twice would pay and strike twice.
 */
using static Nerith.General.SoundDefine;
using Trigger = Nerith.Battle.SkillPassiveTriggerType;

namespace Nerith.Battle;

/// <summary>One skill, used by one unit on one target: the only command there is.</summary>
public sealed class UseSkillInput(ICharacterSkill skill, ICharacterStatus user, ICharacterStatus? selectedTarget) : IInput
{
    /// <summary>The turn number given with triggers that do not ask for one.</summary>
    const int AnyTurn = 1;

    /// <summary>
    /// Inside methods this name means the property; the constructor parameter serves only the
    /// initializer. The same goes for user and selectedTarget, so a newly set selectedTarget is
    /// what GetSelectedTarget sees.
    /// </summary>
    public ICharacterSkill skill { get; } = skill;
    public ICharacterStatus user { get; } = user;

    /// <summary>The target that was chosen; null when there was nobody to choose.</summary>
    public ICharacterStatus? selectedTarget { get; set; } = selectedTarget;

    /// <summary>
    /// Read anew each time, so a change of speed after the command was made counts.
    /// </summary>
    public int SPD => user.Params.SPD.Value;

    /// <summary>The SP that this command brings to every skill of the user's side.</summary>
    public int RecoverSP => skill.Data.Type == SkillType.Normal ? user.Params.RSP.Value : 0;

    bool IsFriendsSkill => user.Team == Team.Friend && skill.Data.SkillID != SkillData.BasicAttackID;

    public IViewCommand Execute(IBattleContext context, out bool useTurn)
    {
        // Has to be read before the end of this method turns Available into Expired, after which
        // an assist would look like an ordinary action.
        useTurn = user.AssistType != FriendAssistType.Available;
        var allies = context.Status.ProponentsOf(user);
        var commands = new SerialViewCommand
        {
            user.Events.CharacterTurnBegin.Execute(),
            user.ApplyPassive(AnyTurn, Trigger.StartTurn, allies)
        };
        // Tested only now, so that what the events and passives above did to the user counts. Both
        // early returns come before Pay, so neither SP nor cool time is spent.
        if (user.NotActionability())
            return commands;

        commands.Add(user.Events.BeforeAction.Execute());
        // BeforeAction may have changed the units, so the user is checked again and the target is
        // settled only here.
        if (user.IsDead() || user.IsBroken() || GetSelectedTarget(context.Status) is not { } target)
            return commands;

        // Payment and passives come before the effects, which are thus worked out with whatever
        // these two have changed.
        Pay(commands);
        RaiseAttackPassives(commands, allies);
        Perform(commands, context, target);
        if (skill.Data.Type == SkillType.Normal)
            foreach (var ally in allies)
                commands.Add(ally.AddSP(RecoverSP));
        if (user.Team == Team.Enemy)
            context.BattleData.totalEnemyAttack++;
        commands.Add(user.Events.AfterAction.Execute());
        commands.Add(user.Events.CharacterTurnEnd.Execute());
        // A later command of this unit then finds Expired and reports that it uses the turn.
        if (user.AssistType == FriendAssistType.Available)
            user.AssistType = FriendAssistType.Expired;
        return commands;
    }

    /// <summary>The chosen target if it still fits, or else the skill's alternative; null if nobody fits.</summary>
    public ICharacterStatus? GetSelectedTarget(IBattleStatus status)
    {
        // A heal chosen under HP_Less_Max keeps its target even if that one has been healed to
        // full since. If a chosen enemy has died, the alternative steps in: with ByHP, of two
        // living units at 20% and 50% of their HP, the one at 20% is taken. The selectedTarget
        // property is not updated.
        var data = skill.Data;
        return selectedTarget is not null && SkillTargetUtility.CheckCondition(data.TargetCondition, selectedTarget)
            ? selectedTarget
            : SkillTargetUtility.GetAlternative(
                user, status.SideAimedAt(user, data), data.TargetIncludeOwn, data.TargetCondition, data.TargetAlternative);
    }

    /// <summary>
    /// Select takes the skill's target whatever side the effect names. Effects of one skill can
    /// reach different units: the basic attack strikes the selected opponent, and its second effect
    /// goes to the user's whole side.
    /// </summary>
    public ICharacterStatus[] GetEffectTargets(ISkillEffect effect, ICharacterStatus selected, IBattleStatus status) =>
        (effect.Range, effect.Target) switch
        {
            (SkillEffectRangeType.Select, _) => [selected],
            (SkillEffectRangeType.Self, _) => [user],
            (SkillEffectRangeType.All, SkillEffectTargetType.Opponent) => status.Side(user, TargetTeam.Opponent),
            (SkillEffectRangeType.All, SkillEffectTargetType.Proponent) => status.Side(user, TargetTeam.Proponent),
            _ => throw new ArgumentOutOfRangeException(
                nameof(effect), $"{skill} aims at {effect.Target} with the range {effect.Range}.")
        };

    /// <summary>
    /// Only builds the command; Apply executes it. Of the last two arms, the first catches a
    /// defined type that has no rule here, the second a number outside the enum.
    /// </summary>
    public IModelCommand CreateModelCommand(
        IBattleContext context, ISkillEffect effect, ICharacterStatus target) => effect.Type switch
    {
        SkillEffectType.ApplyDamage or SkillEffectType.PursuitBreak =>
            new ApplyDamage(effect, user, target, context, skill.Data.Type),
        SkillEffectType.ApplyBreak => new ApplyBreak(effect, user, target),
        SkillEffectType.AddBuff => new AddBuff(effect, user, target, skill.Data.SkillID),
        SkillEffectType.AddResistedElement => new AddResistedElement(effect, user, target),
        SkillEffectType.AddResistedBadState => new AddResistedBadState(effect, user, target),
        SkillEffectType.Recover => new Recover(effect, user, target),
        SkillEffectType.Resurrection => new Resurrection(effect, user, target),
        SkillEffectType.RemoveResistAndBuff => new RemoveResistAndBuff(effect, user, target),
        SkillEffectType.RemoveBadStateAndDebuff => new RemoveBadStateAndDebuff(effect, user, target),
        SkillEffectType.RemoveDebuff => new RemoveDebuff(effect, user, target),
        SkillEffectType.RemoveBadState => new RemoveBadState(effect, user, target),
        SkillEffectType.SPRecover => new SPRecover(effect, user, target, RecoverSP),
        SkillEffectType.AddState => new AddState(effect, user, target),
        SkillEffectType.Summons => new Summon(effect, user, target),
        var type when Enum.IsDefined(type) =>
            throw new NotImplementedException($"{skill} has the effect {type}, which has no rule."),
        var type => throw Unknown.Value(type)
    };

    /// <summary>Whether an ally thanks for the effect.</summary>
    public static bool IsSupportVoice(ISkillEffect effect) => effect is
    {
        Target: SkillEffectTargetType.Proponent,
        Range: not SkillEffectRangeType.Self,
        Type: SkillEffectType.AddBuff or SkillEffectType.AddResistedElement or SkillEffectType.AddResistedBadState
            or SkillEffectType.Recover or SkillEffectType.Resurrection or SkillEffectType.RemoveDebuff
            or SkillEffectType.RemoveBadState or SkillEffectType.SPRecover or SkillEffectType.AddState
    };

    /// <summary>
    /// The first value is a BuffCategory for buffs and element resistances but a StateType for
    /// states, so effects of these types need at least one value.
    /// </summary>
    static bool IsHarmful(ISkillEffect effect) => effect.Type switch
    {
        SkillEffectType.AddBuff or SkillEffectType.AddResistedElement => effect.Values[0] == (int)BuffCategory.Debuff,
        SkillEffectType.AddState => ((StateType)effect.Values[0]).GetStateCategory() == StateCategory.Bad,
        _ => false
    };

    void Pay(SerialViewCommand commands)
    {
        // Basic attacks and assists cost no SP, but the cool time below begins for every type.
        if (skill.Data.Type == SkillType.Skill)
        {
            // The delegate gets the price by value and also by reference, where it can change it.
            // SubtractSP must follow, so that it takes the final cost.
            var cost = skill.Data.Price();
            commands.Add(user.Delegates.GetConsumeSP.Execute(cost, ref cost));
            commands.Add(user.SubtractSP(cost, skill));
        }
        skill.CoolTime.Begin();
    }

    void RaiseAttackPassives(SerialViewCommand commands, ICharacterStatus[] allies)
    {
        if (skill.Data.Type == SkillType.Normal)
            commands.Add(user.ApplyPassive(AnyTurn, Trigger.NormalAttack, allies));
        else if (skill.Data.Type == SkillType.Skill)
        {
            commands.Add(user.ApplyPassive(AnyTurn, Trigger.SkillAttack, allies));
            commands.Add(user.ApplyPassive(AnyTurn, Trigger.SkillAttackUnderRank, allies, (int)skill.Data.Rarity));
        }
    }

    /// <summary>
    /// Carries out every effect now, and adds the commands that show each one to the event of the skill's show at which
    /// it is seen.
    /// </summary>
    void Perform(SerialViewCommand commands, IBattleContext context, ICharacterStatus target)
    {
        var data = skill.Data;
        var show = new PlaySkill(skill, user, target);
        var events = new EventBasedViewCommand(show);
        // The units change here, before anything is shown. SkillBuilder numbers the events 0 for
        // the first effect of a skill row and 1 for the rest, so three effects land on 0, 1 and 1.
        foreach (var effect in data.Effects)
            events.AddComand(effect.EventID, Apply(effect, context, target));
        // Comes after the loop, so that later effects of the skill still have the passives that
        // earlier hits raised.
        WithdrawHitPassives(context.Status, target);

        // Needs at least one effect. The first stands for the whole skill: its side decides
        // whether the status view is hidden, its element goes to the title.
        var first = data.Effects[0];
        commands.Add(new SetStatusView(IsVisible: !(IsFriendsSkill && first.Target == SkillEffectTargetType.Opponent)));
        var card = CutInCard(context.Master);
        if (card != 0)
            commands.Add(new ShowSkillCutIn(card, data));
        // The title appears only when no card has a cut-in. The status view returns once the show
        // is over, while the events run beside the show.
        commands.Add(new ParallelViewCommand
        {
            card == 0 ? new ShowSkillTitle(user, data.Name, first.Element) : ViewCommand.Null,
            new SerialViewCommand(show, new SetStatusView(IsVisible: true)),
            events
        });
    }

    ParallelViewCommand Apply(ISkillEffect effect, IBattleContext context, ICharacterStatus selected)
    {
        var commands = new ParallelViewCommand();
        var targets = GetEffectTargets(effect, selected, context.Status);
        // At most one target thanks for an effect: the first that is not the user. If there is
        // none, thanker is null and no target matches it.
        var thanker = IsFriendsSkill && IsSupportVoice(effect) ? Array.Find(targets, target => target != user) : null;
        foreach (var target in targets)
        {
            // Must be read before the command runs, since that changes HP at once; KeepStatistics
            // needs it for the overkill.
            var hpBefore = target.HP;
            var result = new Result();
            var voice = target == thanker ? eSoundTags.BATTLE_GET_SUPPORT : eSoundTags.INVALID;
            commands.Add(CreateModelCommand(context, effect, target).Execute(result, voice));
            KeepStatistics(context.BattleData, effect, target, result.Damage, hpBefore);
        }
        commands.Add(StatusChange.Instance);
        return commands;
    }

    /// <summary>
    /// Removes what passives have added on a hit or a critical hit: that lasts only to the end of the action.
    /// </summary>
    void WithdrawHitPassives(IBattleStatus status, ICharacterStatus selected)
    {
        // The targets are worked out again from the same effects. One that two effects share is
        // handled twice, so RemovePassive must bear being repeated.
        user.RemovePassive(Trigger.CriticalDamage, status.ProponentsOf(user));
        foreach (var effect in skill.Data.Effects)
            foreach (var target in GetEffectTargets(effect, selected, status))
                target.RemovePassive(Trigger.Damage, status.ProponentsOf(target));
    }

    void KeepStatistics(BattleData battle, ISkillEffect effect, ICharacterStatus target, int damage, int hpBefore)
    {
        // The target's team is asked first, so what befalls a friend is counted here whoever the
        // user is. The two flags are never cleared here: one such effect is enough to mark the
        // battle.
        if (target.Team == Team.Friend)
        {
            battle.takenTotalDamage += effect.IsDamageEffect() ? damage : 0;
            battle.recover |= effect.Type is SkillEffectType.Recover or SkillEffectType.Resurrection;
            battle.badState |= IsHarmful(effect);
        }
        else if (user.Team == Team.Friend && effect.IsDamageEffect())
        {
            // Keeps the highest damage beyond the HP that were left: 100 on a target with 30 HP
            // gives 70, and a later 50 on 80 HP gives -30 and leaves the 70.
            battle.overkill = Math.Max(battle.overkill, damage - hpBefore);
            battle.totalDamage += damage;
            battle.raidDamage += damage;
        }
    }

    /// <summary>The user's first card whose ability this skill is, or 0.</summary>
    int CutInCard(MasterTables master)
    {
        // A card without a row yields null, which matches no skill, and is passed over.
        foreach (var card in user.Data.EquipCards)
            if (master.Find<MCard>(card)?.AbilityId == skill.Data.SkillID)
                return card;
        return 0;
    }

    /// <summary>What one effect did to one target.</summary>
    public sealed class Result
    {
        /// <summary>
        /// The model command fills in this object; UseSkillInput itself reads only Damage from it.
        /// </summary>
        public bool IsCritical { get; set; }

        /// <summary>The hit struck a weakness.</summary>
        public bool IsWeek { get; set; }

        public bool IsDamage { get; set; }
        public bool IsRecover { get; set; }

        /// <summary>
        /// A break, buff, resistance, state or removal reached a living target, whether or not it took hold.
        /// </summary>
        public bool IsGrant { get; set; }

        /// <summary>
        /// The damage after the target's states have changed it. It may be more than the HP that were left.
        /// </summary>
        public int Damage { get; set; }

        public int Break { get; set; }

        /// <summary>Whether numbers, effects and voices are wanted.</summary>
        public bool IsEffect { get; init; } = true;
    }
}

/// <summary>A command that a chooser came up with.</summary>
public sealed record AutoSkillInput(UseSkillInput Input);

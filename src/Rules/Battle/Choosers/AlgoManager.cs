using Nerith.Battle.Containers;
using static Nerith.Battle.SkillEnemyPassiveEffectType;

namespace Nerith.Battle.Algo;

/// <summary>Chooses the commands of enemies, and of friends in automatic play.</summary>
/// <param name="ai">Slots of skills between commas, for battles of a type that has no rule of its own.</param>
public sealed partial class AlgoManager(IBattleContext context, string? ai = null)
{
    readonly AlgoArg algoArg = new(context);
    readonly List<UseSkillInput> useSkillInputs = [];

    IBattleStatus Status => algoArg.BattleContext.Status;

    public AutoSkillInput GetFriendAutoInput(ICharacterStatus unit) =>
        (algoArg.BattleContext.AutoType == AutoType.On_SkillOn ? GetAutoSkillInput(unit) : null)
            ?? new(PlainAttack(unit));

    /// <summary>
    /// A heroine's choice: any skill that is ready, but one that helps only if somebody needs it. Chance decides between those that
    /// make as much sense. Null if no skill will do.
    /// </summary>
    public AutoSkillInput? GetAutoSkillInput(ICharacterStatus unit)
    {
        foreach (var skill in unit.Random.Shuffled(unit.Skills).OrderBy(skill => PriorityOf(unit, skill.Data)))
        {
            if (!unit.CanUseSkill(skill) || !SkillTargetUtility.HasTarget(Status, unit, skill.Data))
                continue;
            var side = Eligible(unit, skill.Data);
            if (NeedOf(skill.Data) is not { } needsIt)
                return new(
                    new(skill, unit, unit.Team == Team.Friend ? FirstAlive(side) : AnyAlive(unit, skill.Data, side)));
            if (side.FirstOrDefaultEx(needsIt) is { } inNeed)
                return new(new(skill, unit, inNeed));
        }
        return null;
    }

    /// <summary>
    /// A monster's special action when one is due, or else any skill that is ready. A rival's heroine chooses like a
    /// friend.
    /// </summary>
    public UseSkillInput GetEnemiesInput(ICharacterStatus enemy)
    {
        if (algoArg.IsPvP())
            return GetAutoSkillInput(enemy)?.Input ?? PlainAttack(enemy);
        if (algoArg.BattleContext.BattleType is not (BattleType.Normal or BattleType.Raid or BattleType.Tower))
            return ScriptedInput(enemy);

        var special = enemy.Skills.ElementAtOrDefault(DueSlot(enemy));
        // Between two great blows a friend gets to move.
        if (special is not null && enemy.EnemyPassive.IsFair)
            foreach (var other in Status.Enemies.Statuses)
                other.EnemyPassive.IsForeseen = false;
        var announced = special is not null && enemy.EnemyPassive.Aim is { HP: > 0 } aim ? aim : null;
        // An enemy that could not use its announced action keeps the target that it has announced.
        if ((!enemy.LosesTurn() || !enemy.EnemyPassive.IsUnbowed)
            && (special is not null || enemy.EnemyPassive.Aim is not { HP: > 0 } || !enemy.IsSpecialActionNext()))
            enemy.EnemyPassive.Aim = NextAim(enemy);
        var made = IndexOfInput(enemy);
        if (special is null && made >= 0)
            return useSkillInputs[made];

        var skill = special ?? AnyReadySkill(enemy);
        // One that helps only others finds nobody when the enemy stands alone.
        if (Eligible(enemy, skill.Data).Length == 0)
            skill = Array.Find(enemy.Skills, other => Eligible(enemy, other.Data).Length > 0) ?? skill;
        var side = Eligible(enemy, skill.Data);
        var fitting = Array.FindAll(side, unit => unit.IsMatchCondition(skill.Data.TargetCondition));
        var target = announced ?? (side.Length > 0 ? enemy.Random.Pick(fitting.Length > 0 ? fitting : side) : null);
        useSkillInputs.Add(new(skill, enemy, Provoker(skill.Data) ?? target));
        return useSkillInputs[^1];
    }

    /// <summary>
    /// Called when an enemy has been broken. Those that breaks spur on use their special action next, at the unit that they have announced,
    /// or at another if that one has fallen.
    /// </summary>
    public static void AnswerBreak(IBattleStatus status)
    {
        foreach (var enemy in status.Enemies.Statuses)
            if (enemy.IsAlive() && enemy.EnemyPassive is { IsUnbowed: true } passive)
            {
                passive.Hurry();
                if (passive.Aim is not { HP: > 0 })
                    passive.Aim = AnyAim(status, enemy);
            }
    }

    /// <summary>
    /// Called when an enemy has fallen. Those that react to it get up if they are broken, and use their special action next. One that has a
    /// skill of its own for this aims it at the culprit.
    /// </summary>
    public static IViewCommand AnswerFall(IBattleStatus status, ICharacterStatus culprit)
    {
        var risen = new ParallelViewCommand();
        foreach (var enemy in status.Enemies.Statuses)
            if (enemy.IsAlive() && enemy.EnemyPassive is { IsHeir: true } or { AnswerToFall: > 0 })
            {
                var passive = enemy.EnemyPassive;
                risen.Add(enemy.Rise());
                passive.Mourns = true;
                passive.Hurry();
                if (passive.AnswerToFall > 0)
                    passive.Aim = AnyAim(status, enemy) is { } other ? culprit is { Team: Team.Friend, HP: > 0 } ? culprit : other : null;
            }
        return risen;
    }

    /// <summary>Notes that a friend is to move and can see what the enemies are certain to do next.</summary>
    public static void Foresee(IBattleStatus status)
    {
        foreach (var enemy in status.Enemies.Statuses)
            enemy.EnemyPassive.IsForeseen = IsCertain(enemy);
    }

    /// <summary>Whether what the enemy has charged for is next, or what the party has set off. How it opens the fight is neither.</summary>
    static bool IsCertain(ICharacterStatus enemy) => enemy.LifeInThousandths() is var life
        && (enemy.EnemyPassive.IsDueAt(life) || enemy.EnemyPassive.StagesAhead.Any(mark => mark <= 1000 && life < mark));

    /// <summary>Forgets what was chosen for an enemy, or for all.</summary>
    public void ClearEnemiesInput(ICharacterStatus? enemy = null)
    {
        if (enemy is null)
        {
            useSkillInputs.Clear();
            return;
        }
        var made = IndexOfInput(enemy);
        if (made >= 0)
            useSkillInputs.RemoveAt(made);
    }

    public IReadOnlyList<UseSkillInput> getAllEnemyInput() => useSkillInputs;

    /// <summary>Tells who needs a cure, a heal or a revival; null for a skill that is none of these.</summary>
    internal static Func<ICharacterStatus, bool>? NeedOf(ISkillData skill)
    {
        if (skill.HasEffect(SkillEffectType.RemoveBadState))
            return CharacterStatusExtensions.IsBadStatus;
        if (skill.HasEffect(SkillEffectType.Recover))
            return CharacterStatusExtensions.IsHalfHP;
        return skill.HasEffect(SkillEffectType.Resurrection) ? CharacterStatusExtensions.IsDead : null;
    }

    /// <summary>How soon a heroine tries a skill. A rival aims her blows by chance, so she can't foresee what becomes of them.</summary>
    AutoPriority PriorityOf(ICharacterStatus unit, ISkillData skill)
    {
        var side = Eligible(unit, skill);
        var target = NeedOf(skill) is { } needsIt ? side.FirstOrDefaultEx(needsIt) : unit.Team == Team.Friend ? FirstAlive(side) : null;
        return AutoPriorities.Of(Status, unit, skill, target);
    }

    /// <summary>The side that a skill is aimed at, without the user if the skill leaves its user out.</summary>
    ICharacterStatus[] Eligible(ICharacterStatus user, ISkillData skill)
    {
        var side = Status.SideAimedAt(user, skill);
        return skill.TargetIncludeOwn == SkillTargetIncludeOwn.Yes ? side : Array.FindAll(side, unit => unit != user);
    }

    static ICharacterStatus? FirstAlive(ICharacterStatus[] side) => Array.Find(side, static unit => unit.IsAlive());

    /// <summary>The first skill, aimed at the first unit that stands.</summary>
    UseSkillInput PlainAttack(ICharacterStatus unit) =>
        new(unit.Skills[0], unit, FirstAlive(Status.SideAimedAt(unit, unit.Skills[0].Data)));

    /// <summary>
    /// The heroine at whom an enemy's next action will be aimed, if that is a special one for a single opponent. It is
    /// chosen and shown ahead, so that the player can protect her.
    /// </summary>
    ICharacterStatus? NextAim(ICharacterStatus enemy) =>
        enemy.IsSpecialActionNext() && enemy.Charge().Period > 1 ? AnyAim(Status, enemy) : null;

    static ICharacterStatus? AnyAim(IBattleStatus status, ICharacterStatus enemy)
    {
        if (enemy.ChargedSkill() is not { } charged || !charged.Target.IsOpponentSelectable())
            return null;
        var standing = Array.FindAll(status.SideAimedAt(enemy, charged), static unit => unit.IsAlive());
        return standing.Length > 0 ? enemy.Random.Pick(standing) : null;
    }

    /// <summary>
    /// The slot of the special action that is due, or −1. Asking counts as an action and uses up a stage, so ask once
    /// an action.
    /// </summary>
    int DueSlot(ICharacterStatus enemy)
    {
        var passive = enemy.EnemyPassive;
        if (passive.KeepsCharge && enemy.IsBroken())
            return -1;
        if (passive.type == SpecialAction_Turn)
        {
            var isDue = passive.IsDueAt(enemy.LifeInThousandths());
            passive.IsProvoked |= passive.values is [_, _, var wounded, ..] && enemy.LifeInThousandths() < wounded;
            passive.count++;
            var hasTurnBegun = algoArg.BattleContext.BattleData.currentTurnNum >= 1;
            if (isDue && hasTurnBegun && passive.values is [_, var slot, ..])
            {
                passive.LastDue = passive.count;
                return slot;
            }
        }
        // A special action that is due while the enemy is broken or stunned comes afterwards.
        else if (passive.type == SpecialAction_HP && !enemy.IsBroken() && !enemy.NotActionability())
        {
            var share = enemy.LifeInThousandths();
            if (passive.IsFair && !passive.IsForeseen && IsCertain(enemy))
                return -1;
            if (passive.IsDueAt(share))
            {
                passive.Charged = 0;
                return passive.ChargedSlot;
            }
            passive.Charged++;
            for (var stage = Math.Min(EnemyPassive.HPStages, passive.values.Length / 2); stage > passive.count; stage--)
                if (share < passive.values[2 * stage - 2])
                {
                    passive.count = stage;
                    // It charges from the beginning after that, so that there is time to answer the one before the other comes.
                    passive.Charged = 0;
                    return passive.values[2 * stage - 1];
                }
        }
        // Whoever mourns gathers herself even while she can't move.
        else if (passive is { Mourns: true, AnswerToFall: > 0 } && !enemy.IsBroken())
            passive.Charged++;
        return -1;
    }

    /// <summary>
    /// Any skill that is ready. Seals and SP do not bind monsters, and one with fewer than two such skills uses its
    /// first.
    /// </summary>
    ICharacterSkill AnyReadySkill(ICharacterStatus enemy)
    {
        var ready = new List<ICharacterSkill>(enemy.Skills.Length);
        for (var slot = 0; slot < enemy.Skills.Length; slot++)
        {
            var skill = enemy.Skills[slot];
            if (enemy.HasExpiredCoolTime(skill) && HasFittingTarget(enemy, skill.Data) && !enemy.EnemyPassive.Reserves(slot))
                ready.Add(skill);
        }
        return ready.Count >= 2 ? enemy.Random.Pick(ready) : enemy.Skills[0];
    }

    bool HasFittingTarget(ICharacterStatus enemy, ISkillData skill) => skill.Target.IsSelf()
        ? enemy.IsMatchCondition(skill.TargetCondition)
        : SkillTargetUtility.HasTarget(Status, enemy, skill);

    ICharacterStatus? AnyAlive(ICharacterStatus enemy, ISkillData skill, ICharacterStatus[] side)
    {
        var alive = Array.FindAll(side, static unit => unit.IsAlive());
        var target = alive.Length > 0 ? enemy.Random.Pick(alive) : null;
        return Provoker(skill) ?? target;
    }

    /// <summary>
    /// The friend who provokes the enemy, if her chance comes true: she draws a skill for a single target to herself.
    /// Friends are asked in their order.
    /// </summary>
    ICharacterStatus? Provoker(ISkillData skill)
    {
        if (skill.Target.IsOpponentSelectable())
            foreach (var friend in Status.Friends.Statuses)
                if (friend.States.GetStateByType(StateType.Provoke) is Provoke provoke &&
                    friend.IsMatchCondition(skill.TargetCondition) &&
                    new Permillage(provoke.Rate).Draw(friend.Random))
                    return friend;
        return null;
    }

    int IndexOfInput(ICharacterStatus enemy) => useSkillInputs.FindIndex(input => input.user == enemy);
}

/// <summary>What every chooser is given.</summary>
public sealed record AlgoArg(IBattleContext BattleContext)
{
    public bool IsPvP() => BattleContext.BattleType.IsPvP();
}

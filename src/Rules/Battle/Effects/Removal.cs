using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// An effect that takes something off its target. How many is drawn between a least count and a bound, which is not
/// reached; which ones is chance too.
/// </summary>
public abstract class Removal(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : ModelCommand(effect, user, target)
{
    /// <summary>A bound that stands for all.</summary>
    protected const int All = 0;

    public static bool IsBadStatus(IState state) =>
        state is { Category: StateCategory.Bad, Duration.HasExpired: false };

    /// <summary>Cures bad states, and adds the commands that stop their effects. False if there was none.</summary>
    protected bool RemoveBadStates(int least, int bound, ParallelViewCommand commands)
    {
        var hadAny = target.IsBadStatus();
        if (bound == All)
            commands.Add(target.States.RemoveStatesByType(StateCategory.Bad));
        else
            foreach (var state in Some(target.States.GetStates().Where(IsBadStatus), least, bound))
                commands.Add(target.States.RemoveState(state));
        return hadAny;
    }

    /// <summary>
    /// Lifts debuffs. All those of one parameter count as one, and so does a weakness. False if some were to go and
    /// none did.
    /// </summary>
    protected bool RemoveDebuffs(int least, int bound)
    {
        // The parameters of the elements are in the draw twice.
        var debuffs = target.Params.All.Concat(target.Params.AsElementEnumerable()).Select(static param => param.Debuffs);
        Func<bool>[] removals =
        [
            .. debuffs.Select(static Func<bool> (list) => () => Clear(list)),
            .. target.Resists.GetResistByDown().Select(static Func<bool> (resist) => () => Clear(resist))
        ];
        var count = bound == All ? int.MaxValue : user.Random.Range(least, bound);
        var removed = 0;
        foreach (var remove in bound == All ? removals : user.Random.Shuffled(removals))
            if (removed < count && remove())
                removed++;
        return bound == All || removed > 0;
    }

    /// <summary>Picks a random number of things, each by chance.</summary>
    protected IEnumerable<T> Some<T>(IEnumerable<T> pool, int least, int bound)
    {
        var count = user.Random.Range(least, bound);
        return user.Random.Shuffled(pool).Take(count);
    }

    static bool Clear(IBuffs debuffs)
    {
        var hadAny = debuffs.Buff.Exists(static debuff => debuff.Id > 0);
        debuffs.Reset();
        return hadAny;
    }

    static bool Clear(IResist weakness)
    {
        var wasRunning = !weakness.Duration.HasExpired;
        weakness.Reset();
        return wasRunning;
    }
}

/// <summary>Cures bad states. Values: the chance; the least count; the bound, 0 for all.</summary>
public sealed class RemoveBadState(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : Removal(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        var commands = new ParallelViewCommand();
        if (TakesHold(result, RateAt(0)) &&
            (RemoveBadStates(effect.Values[1], effect.Values[2], commands) || effect.Values[2] == All))
            commands.Add(Voice(voiceTag));
        return commands;
    }
}

/// <summary>Lifts debuffs and weaknesses. Values: the chance; the least count; the bound, 0 for all.</summary>
public sealed class RemoveDebuff(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : Removal(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        if (!TakesHold(result, RateAt(0)))
            return ViewCommand.Null;
        RemoveDebuffs(effect.Values[1], effect.Values[2]);
        return Voice(voiceTag);
    }
}

/// <summary>
/// Lifts debuffs and cures bad states, both at one chance. Values: the chance; least count and bound of debuffs; least
/// count and bound of states.
/// </summary>
public sealed class RemoveBadStateAndDebuff(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : Removal(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        if (!TakesHold(result, RateAt(0)))
            return ViewCommand.Null;
        var commands = new ParallelViewCommand();
        var liftedDebuffs = RemoveDebuffs(effect.Values[1], effect.Values[2]);
        var curedStates = RemoveBadStates(effect.Values[3], effect.Values[4], commands);
        if (liftedDebuffs || curedStates)
            commands.Add(Voice(voiceTag));
        return commands;
    }
}

/// <summary>
/// Lifts buffs. Values: the chance; the least count; the bound. Each pick is a raised resistance or one of the main
/// parameters, and is wasted on a parameter without buffs.
/// </summary>
public sealed class RemoveResistAndBuff(ISkillEffect effect, ICharacterStatus user, ICharacterStatus target)
    : Removal(effect, user, target)
{
    public override IViewCommand Execute(UseSkillInput.Result result, eSoundTags voiceTag)
    {
        if (!TakesHold(result, RateAt(0)))
            return ViewCommand.Null;
        Action[] removals =
        [
            .. target.Resists.GetResistByUp().Select(static Action (resist) => resist.Reset),
            .. target.Params.AsEnumerable().Select(static Action (param) => param.Buffs.Reset)
        ];
        foreach (var remove in Some(removals, effect.Values[1], effect.Values[2]))
            remove();
        return ViewCommand.Null;
    }
}

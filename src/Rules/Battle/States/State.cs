namespace Nerith.Battle;

/// <summary>
/// A condition that a unit is in for a while. It works through hooks, which last from its beginning to its end.
/// </summary>
public abstract class State(ICharacterStatus parent, ITurnBasedDuration duration) : IState, IDisposable
{
    IDisposable hooks = Subscription.Empty;
    PlayVFX? effect;

    public abstract StateType Type { get; }
    public StateCategory Category => Type.GetStateCategory();
    public IReadOnlyTurnBasedDuration Duration => duration;
    public ICharacterStatus Parent => parent;

    public IViewCommand OnStateBegin()
    {
        hooks = parent.Subscribe(duration);
        duration.Begin();
        return OnStateBeginCore();
    }

    public IViewCommand OnStateEnd()
    {
        hooks.Dispose();
        duration.Reset();
        return OnStateEndCore();
    }

    public void Dispose() => Subscription.DisposeAll(duration, hooks);

    protected abstract IViewCommand OnStateBeginCore();

    protected virtual IViewCommand OnStateEndCore() => ViewCommand.Null;

    protected void Hook<TDelegate>(IMultiDelegate<TDelegate> hook, TDelegate handler) where TDelegate : Delegate =>
        hooks = hooks.And(hook.Add(handler));

    /// <summary>Starts the state's effect on its holder, in place of the one that it started last.</summary>
    protected IViewCommand ShowEffect(VFXID id)
    {
        var stop = StopEffect();
        effect = new(parent, id) { Subject = new(Type) };
        return stop is StopVFX ? new SerialViewCommand(stop, effect) : effect;
    }

    protected IViewCommand StopEffect() => effect is null ? ViewCommand.Null : new StopVFX(effect);

    protected bool Outlasts(IState existing) => Duration.RemainingTurn > existing.Duration.RemainingTurn;

    /// <summary>
    /// A damage in points, or in thousandths of the holder's maximum HP. It is more if it is a critical hit of the
    /// user.
    /// </summary>
    protected int GetDamageHP(ICharacterStatus user, DamageType type, Permillage value, out bool isCritical) =>
        WithCritical(user, type switch
        {
            DamageType.Fix => value.Int,
            DamageType.Rate => parent.SharedLife() * value,
            _ => throw Unknown.Value(type)
        }, out isCritical);

    protected OperationResult DamageHP(ICharacterStatus user, DamageType type, Permillage value, out bool isCritical) =>
        parent.SubtractHP(GetDamageHP(user, type, value, out isCritical), user);

    /// <summary>A loss of SP in points, or in thousandths of the skill's cost.</summary>
    protected static int GetDamageSP(
        DamageType type, Permillage value, ICharacterSkill skill, Permillage bonus) => (int)(type switch
    {
        DamageType.Fix => value.Int,
        DamageType.Rate => skill.Data.SP * value,
        _ => throw Unknown.Value(type)
    } * (1 + bonus.Float));

    protected IViewCommand DamageSP(DamageType type, Permillage value, ICharacterSkill skill, Permillage bonus) =>
        parent.SubtractSP(GetDamageSP(type, value, skill, bonus), skill);

    protected static int WithCritical(ICharacterStatus user, float amount, out bool isCritical) =>
        (int)MathF.Floor(amount * (1 + DrawCritical(user, out isCritical).Float));

    /// <summary>What a critical hit adds, if this is one.</summary>
    protected static Permillage DrawCritical(ICharacterStatus user, out bool isCritical)
    {
        isCritical = user.Params.CTR.Value.Draw(user.Random);
        return isCritical ? user.Params.CDAM.Value : Permillage.Zero;
    }

    protected static ShowNumberText DamageNumber(ICharacterStatus unit, int amount, bool isCritical) =>
        new(unit, amount, isCritical ? NumberEffect.Critical : NumberEffect.Normal);
}

/// <summary>Something that acts on a unit for some turns, such as poison or a barrier.</summary>
public interface IState
{
    StateType Type { get; }
    StateCategory Category { get; }
    IReadOnlyTurnBasedDuration Duration { get; }

    /// <summary>The unit that holds it.</summary>
    ICharacterStatus Parent { get; }

    IViewCommand OnStateBegin();

    IViewCommand OnStateEnd();
}

/// <summary>A state of which a unit holds one at most.</summary>
public interface ISingleState<in T> : IState
{
    /// <summary>Whether this new one takes the place of the one held; if not, it is dropped.</summary>
    bool CanOverride(T existing);
}

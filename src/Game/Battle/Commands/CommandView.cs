namespace Nerith.Battle;

/// <summary>The base of the views of all kinds of commands.</summary>
public abstract class CommandView
{
    protected bool HasHadLastHit { get; private set; }

    protected ViewCommandPlayer Player { get; private set; } = null!;

    /// <param name="eventContext">The event of the skill's timeline that plays the command; null outside skills.</param>
    public abstract IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext);

    internal virtual CommandView For(IViewCommand command, ViewCommandPlayer player)
    {
        Player = player;
        return this;
    }

    /// <summary>
    /// For what is shown once, however many hits a skill has. Returns true at the skill's last hit and notes that, so that a later
    /// call returns false; outside skills it always returns true. If no event is marked as the last, the view is played once more
    /// when the timeline ends.
    /// </summary>
    protected bool TakeLastHit(ViewCommandPlayState state, IEventContext? eventContext)
    {
        if (eventContext is null)
            return true;
        var isDue = eventContext.isLastEvent && !HasHadLastHit;
        HasHadLastHit |= isDue;
        SetUnfinished(state, !HasHadLastHit);
        return isDue;
    }

    protected void SetUnfinished(ViewCommandPlayState state, bool isUnfinished)
    {
        state.Unfinished?.Remove(this);
        if (isUnfinished)
            state.Unfinished?.Add(this);
    }
}

/// <summary>
/// Shows one kind of command. <see cref="ViewCommandPlayer"/> finds the class by its command's type, so nothing has to be
/// registered. Below an event group, one view is played for each raise of the event, and keeps its fields in between.
/// </summary>
public abstract class CommandView<T> : CommandView where T : class, IViewCommand
{
    protected T Command { get; private set; } = null!;

    internal override CommandView For(IViewCommand command, ViewCommandPlayer player)
    {
        Command = (T)command;
        return base.For(command, player);
    }
}

/// <summary>A view that needs no time: it is done within the call.</summary>
public abstract class InstantView<T> : CommandView<T> where T : class, IViewCommand
{
    public sealed override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        Show(state.Context);
        yield break;
    }

    protected abstract void Show(BattleContext context);
}

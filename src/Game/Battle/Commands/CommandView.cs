namespace Nerith.Battle;

public abstract class CommandView
{
    protected bool HasHadLastHit { get; private set; }

    protected ViewCommandPlayer Player { get; private set; } = null!;

    /// <param name="eventContext">The moment of a skill that plays it; none outside skills.</param>
    public abstract IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext);

    internal virtual CommandView For(IViewCommand command, ViewCommandPlayer player)
    {
        Player = player;
        return this;
    }

    /// <summary>
    /// For what happens once however many hits a skill has: true at the last of them, and outside skills. If no hit says
    /// that it is the last, the view is played once more when the timeline ends.
    /// </summary>
    protected bool IsLastHit(ViewCommandPlayState state, IEventContext? eventContext)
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
/// Shows one kind of command; that it exists is all the registering there is. Below an event group it is played once for
/// each raise, and keeps its fields in between.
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

/// <summary>A view that is done within the call.</summary>
public abstract class InstantView<T> : CommandView<T> where T : class, IViewCommand
{
    public sealed override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        Show(state.Context);
        yield break;
    }

    protected abstract void Show(BattleContext context);
}

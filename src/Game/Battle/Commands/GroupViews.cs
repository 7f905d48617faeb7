namespace Nerith.Battle;

sealed class NullView : InstantView<ViewCommand.NullViewCommand>
{
    protected override void Show(BattleContext context) { }
}

sealed class SerialView : CommandView<SerialViewCommand>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        for (var i = 0; i < Command.Count; i++)
        {
            using var plays = new Plays(Player, state);
            plays.Start(Command[i], eventContext);
            yield return plays.Ended;
        }
    }
}

sealed class ParallelView : CommandView<ParallelViewCommand>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        using var plays = new Plays(Player, state);
        // Who waits for events listens first: a show that cannot be played raises them all as it starts.
        foreach (var child in Command.OrderBy(static child => child is not EventBasedViewCommand))
            plays.Start(child, eventContext);
        yield return plays.Ended;
    }
}

/// <summary>
/// Plays a group for each raise of its id. What the show has left out follows at its end, since the rules have decided it
/// all the same: no fallen enemy stays standing.
/// </summary>
sealed class EventBasedView : CommandView<EventBasedViewCommand>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        if (Command.Groups.Count == 0)
            yield break;
        state = state with { Unfinished = [] };
        using var plays = new Plays(Player, state);
        HashSet<int> raised = [];
        yield return Wait.For(((IEventDispatcher)Player.ViewOf(Command.Source)).OnEvent.Do(onNext: happened =>
        {
            if (Command.Find(happened.EventID) is not { } group)
                return;
            raised.Add(happened.EventID);
            plays.Start(group, happened);
            if (happened.isLastEvent && raised.Count == Command.Groups.Count)
                state.Context.Effects.Alive()?.RefreshMarks();
        }));
        foreach (var (id, group) in Command.Groups.Where(group => !raised.Contains(group.EventID)))
            plays.Start(group, Closing(id));
        // Twice, since a command in a serial group may come to its turn only after the show.
        for (var pass = 0; pass < 2; pass++)
        {
            foreach (var view in state.Unfinished.ToList())
                plays.Start(view.Play(state, Closing(0)));
            yield return plays.Ended;
        }
    }

    static EventContext Closing(int id) => new() { EventID = id, isLastEvent = true };
}

sealed class TimelineView : CommandView<TimelineViewCommand>
{
    List<(float Time, IViewCommand Command)>? waiting;

    /// <summary>It plays once. Of entries that are due together, the one added last starts first.</summary>
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        waiting ??= [.. Command.Entries];
        using var plays = new Plays(Player, state);
        for (var time = 0f; waiting.Count > 0; time += Time.Delta)
        {
            for (var i = waiting.Count - 1; i >= 0; i--)
                if (waiting[i] is var (due, command) && time >= due)
                {
                    waiting.RemoveAt(i);
                    plays.Start(command, eventContext);
                }
            yield return Wait.Frame;
        }
        yield return plays.Ended;
    }
}

namespace Nerith.Battle;

/// <summary>Shows nothing.</summary>
sealed class NullView : InstantView<ViewCommand.NullViewCommand>
{
    protected override void Show(BattleContext context) { }
}

/// <summary>Plays commands one after another.</summary>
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

/// <summary>Plays commands at the same time, and ends with the last of them.</summary>
sealed class ParallelView : CommandView<ParallelViewCommand>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        using var plays = new Plays(Player, state);
        // Those that wait for events subscribe first, because a show that cannot be played completes its stream at once.
        foreach (var child in Command.OrderBy(static child => child is not EventBasedViewCommand))
            plays.Start(child, eventContext);
        yield return plays.Ended;
    }
}

/// <summary>
/// Plays a group of commands whenever the event with its id is raised. A group whose event never came is played when the
/// show ends, because the rules have applied it already: a beaten enemy must not stay on its feet.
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
        // Two passes, because a command in a serial group may begin only after the first.
        for (var pass = 0; pass < 2; pass++)
        {
            foreach (var view in state.Unfinished.ToList())
                plays.Start(view.Play(state, Closing(0)));
            yield return plays.Ended;
        }
    }

    static EventContext Closing(int id) => new() { EventID = id, isLastEvent = true };
}

/// <summary>Plays commands at set times.</summary>
sealed class TimelineView : CommandView<TimelineViewCommand>
{
    List<(float Time, IViewCommand Command)>? waiting;

    /// <summary>Plays each entry once, at its time. Of entries that are due together, the one added last starts first.</summary>
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        waiting ??= [.. Command.Entries];
        using var plays = new Plays(Player, state);
        for (var time = 0f; waiting.Count > 0; time += Time.Delta)
        {
            for (var i = waiting.Count - 1; i >= 0; i--)
            {
                var (due, command) = waiting[i];
                if (time < due)
                    continue;
                waiting.RemoveAt(i);
                plays.Start(command, eventContext);
            }
            yield return Wait.Frame;
        }
        yield return plays.Ended;
    }
}

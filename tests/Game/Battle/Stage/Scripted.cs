using Nerith.Battle;

namespace Nerith.Game.Tests.Battle;

/// <summary>A show whose events the test raises.</summary>
sealed class ScriptedShow : CommandView<PlaySkill>, IEventDispatcher
{
    readonly Subject<IEventContext> events = new();

    public Observable<IEventContext> OnEvent => events;

    public void Raise(int id = 0, float share = 0, bool isLast = false) =>
        events.OnNext(new EventContext { EventID = id, Value = share, isLastEvent = isLast });

    public void End() => events.OnCompleted();

    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        yield return Wait.For(events);
    }
}

/// <summary>Plays commands that the test has written, as the battle would.</summary>
sealed class Scripted(BattleContext context)
{
    public ViewCommandPlayer Player { get; } = new();

    public Routine Play(IViewCommand command) => Routine.Start(Player.Play(command, new(context)));

    /// <summary>Begins an action whose commands all wait for the event 0.</summary>
    public (ScriptedShow Show, Routine Walk) Begin(params IViewCommand[] commands) =>
        Begin([.. commands.Select(static command => (0, command))]);

    public (ScriptedShow Show, Routine Walk) Begin((int Id, IViewCommand Command)[] commands)
    {
        var (skill, show) = (new PlaySkill(null!, null!, null), new ScriptedShow());
        var events = new EventBasedViewCommand(skill);
        Player.Use(skill, show);
        foreach (var (id, command) in commands)
            events.AddComand(id, command);
        return (show, Play(new ParallelViewCommand(skill, events)));
    }

    /// <summary>An action of one hit.</summary>
    public Routine Hit(params IViewCommand[] commands)
    {
        var (show, walk) = Begin(commands);
        show.Raise(isLast: true);
        show.End();
        return walk;
    }
}

namespace Nerith.Battle;

/// <summary>
/// Commands that play side by side. Each is a routine of its own, so one that fails is logged and the battle goes on.
/// Disposing stops those that have not ended.
/// </summary>
sealed class Plays(ViewCommandPlayer player, ViewCommandPlayState state) : IDisposable
{
    readonly List<Routine> routines = [];

    /// <summary>Waits until all have ended, also those that are started meanwhile.</summary>
    public Wait Ended => Wait.For(Each());

    public void Start(IViewCommand command, IEventContext? eventContext) =>
        routines.Add(Routine.Start(Show(command, eventContext)));

    public void Start(IEnumerator<Wait> steps) => routines.Add(Routine.Start(steps));

    public void Dispose()
    {
        for (var i = 0; i < routines.Count; i++)
            routines[i].Stop();
    }

    IEnumerator<Wait> Show(IViewCommand command, IEventContext? eventContext)
    {
        yield return Wait.For(player.ViewOf(command).Play(state, eventContext));
    }

    IEnumerator<Wait> Each()
    {
        for (var i = 0; i < routines.Count; i++)
            yield return Wait.For(routines[i]);
    }
}

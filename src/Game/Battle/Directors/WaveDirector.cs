namespace Nerith.Battle;

/// <summary>
/// Plays the opening of a wave, in which the party runs in and the enemies come through their gates. A boss has its own
/// timeline.
/// </summary>
public sealed class WaveDirector : Component
{
    /// <summary>
    /// Seconds from the start to the second step of the routines, and also from the point where the battle goes on to the
    /// end.
    /// </summary>
    const double Lead = 0.5;

    [Authored] readonly Director plain = null!, boss = null!;
    Director? director;

    /// <param name="routines">The heroines' runs. Each routine makes one step now and another after half a second.</param>
    public void Play(BattleContext context, IEnumerable<IEnumerator<Wait>?> routines, Action? onComplete)
    {
        StopRoutines();
        director?.Stop();
        var enemies = context.Enemies.FindAll(static enemy => enemy.Status.HP > 0);
        var leader = enemies.Where(static enemy => enemy.Status.IsBoss()).MaxBy(static enemy => enemy.Size);
        director = leader is null ? plain : boss;
        director.FitField(context);
        var container = new VirtualScenodeContainer();
        container.Set(VirtualScenode.MainCamera, context.Camera.Node);
        container.Set(VirtualScenode.ProponentTeamRoot, context.FriendTeamLocator.Node);
        container.Set(VirtualScenode.OpponentCharacterParent, leader?.Node);
        director.Node.Get<ReferenceBinder>()!.ResolveDynamicReferences(container);
        director.Rewind();
        director.Play();
        foreach (var (place, enemy) in enemies.Index())
            enemy.Run(director.Node.Get<MonsterGates>()!.Bring(context, enemy, place));
        Run(Step(director, [.. routines.OfType<IEnumerator<Wait>>()], onComplete));
    }

    public IEnumerator<Wait> Wait()
    {
        while (director is { IsAlive: true, State: DirectorState.Playing } && director.Time < director.Duration - Lead)
            yield return Engine.Wait.Frame;
    }

    static IEnumerator<Wait> Step(Director director, List<IEnumerator<Wait>> routines, Action? onComplete)
    {
        routines.ForEach(static routine => routine.MoveNext());
        while (director.State == DirectorState.Playing && director.Time <= Lead)
            yield return Engine.Wait.Frame;
        routines.ForEach(static routine => routine.MoveNext());
        while (director.State == DirectorState.Playing && director.Time < director.Duration)
            yield return Engine.Wait.Frame;
        onComplete?.Invoke();
    }
}

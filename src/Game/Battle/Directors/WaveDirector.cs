namespace Nerith.Battle;

/// <summary>
/// Plays the opening of a wave, in which the party runs in and the enemies come through their gates. A boss has its own
/// timeline, which names it and shows it alone. A tap ends the opening.
/// </summary>
public sealed class WaveDirector : Component
{
    /// <summary>
    /// Seconds from the start to the second step of the routines, and also from the point where the battle goes on to the
    /// end.
    /// </summary>
    const double Lead = 0.5;

    [Authored] readonly Director plain = null!, boss = null!;
    [Authored] readonly Text bossName = null!;
    Director? director;

    /// <summary>Whether the player has cut the opening short.</summary>
    public bool IsSkipped { get; private set; }

    /// <param name="routines">The heroines' runs. Each routine makes one step now and another after half a second.</param>
    /// <param name="presentsBoss">Whether a boss has its own timeline. In repeated battles it has not.</param>
    public void Play(BattleContext context, IEnumerable<IEnumerator<Wait>?> routines, bool presentsBoss, Action? onComplete)
    {
        StopRoutines();
        director?.Stop();
        IsSkipped = false;
        var enemies = context.Enemies.FindAll(static enemy => enemy.Status.HP > 0);
        var leader = presentsBoss
            ? enemies.Where(static enemy => enemy.Status.IsBoss()).MaxBy(static enemy => enemy.Size)
            : null;
        director = leader is null ? plain : boss;
        bossName.Value = leader?.Status.Data.Name ?? "";
        director.FitField(context);
        var container = new VirtualScenodeContainer();
        container.Set(VirtualScenode.MainCamera, context.Camera.Node);
        container.Set(VirtualScenode.ProponentTeamRoot, context.FriendTeamLocator.Node);
        container.Set(VirtualScenode.OpponentCharacterParent, leader?.Node);
        container.Set(VirtualScenode.CameraEpicenter, context.BattleCamera.CollisionImpulse.Node);
        director.Node.Get<ReferenceBinder>()!.ResolveDynamicReferences(container);
        director.Rewind();
        director.Play();
        var gates = director.Node.Get<MonsterGates>()!;
        var arrivals = leader is null ? enemies : [leader];
        foreach (var (index, enemy) in arrivals.Index())
            enemy.Run(gates.Bring(context, enemy, index, isHurried: () => IsSkipped));
        var companions = enemies.Except(arrivals).ToList();
        companions.ForEach(static companion => companion.Show(false));
        Run(Step(director, [.. routines.OfType<IEnumerator<Wait>>()], () =>
        {
            companions.ForEach(static companion => companion.Show(true));
            onComplete?.Invoke();
        }));
    }

    public IEnumerator<Wait> Wait()
    {
        // The tap that has closed the aim's panel must not count here, too.
        yield return Engine.Wait.Frame;
        while (director is { IsAlive: true, State: DirectorState.Playing } && director.Time < director.Duration - Lead)
        {
            if (Directing.IsTapped)
            {
                IsSkipped = true;
                director.Time = director.Duration;
            }
            yield return Engine.Wait.Frame;
        }
    }

    static IEnumerator<Wait> Step(Director director, List<IEnumerator<Wait>> routines, Action onComplete)
    {
        routines.ForEach(static routine => routine.MoveNext());
        while (director.State == DirectorState.Playing && director.Time <= Lead)
            yield return Engine.Wait.Frame;
        routines.ForEach(static routine => routine.MoveNext());
        while (director.State == DirectorState.Playing && director.Time < director.Duration)
            yield return Engine.Wait.Frame;
        onComplete();
    }
}

namespace Nerith.Battle;

/// <summary>Opens a wave: the party runs in and the enemies come through their gates. A boss has a timeline of its own.</summary>
public sealed class WaveDirector : Component
{
    /// <summary>Seconds after the beginning at which the party's routines take their second step, and before the end at which the battle goes on.</summary>
    const double Lead = 0.5;

    [Authored] readonly Director plain = null!, boss = null!;
    Director? director;

    /// <param name="routines">Each is stepped now, and once more after half a second.</param>
    public void Play(BattleContext context, IEnumerable<IEnumerator<Wait>?> routines, Action? onComplete)
    {
        StopRoutines();
        director?.Stop();
        var leader = context.Enemies.OrderByDescending(static enemy => enemy.Status.Data.IsAccentHpBar).ThenByDescending(static enemy => enemy.Size)
            .FirstOrDefault(static enemy => enemy.Status.HP > 0);
        director = leader is { Status.Data.IsAccentHpBar: true } ? boss : plain;
        var container = new VirtualScenodeContainer();
        container.Set(VirtualScenode.MainCamera, context.Camera.Node);
        container.Set(VirtualScenode.ProponentTeamRoot, context.FriendTeamLocator.Node);
        container.Set(VirtualScenode.OpponentCharacterParent, leader?.Node);
        director.Node.Get<ReferenceBinder>()!.ResolveDynamicReferences(container);
        director.Rewind();
        director.Play();
        foreach (var (place, enemy) in context.Enemies.Where(static enemy => enemy.Status.HP > 0).Index())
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

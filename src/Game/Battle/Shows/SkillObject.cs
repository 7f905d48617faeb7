using Nerith.SkillSystem;
using Nerith.Timeline;

namespace Nerith.Battle;

/// <summary>
/// The root of a skill's show. It loads the effects of the timeline below its node, plays the timeline and reports its events.
/// </summary>
public class SkillObject : Component, ISkillObject, IPrefabInstance, IRaiseEventObserver, IDisposable
{
    Action<IEventContext>? events;
    TimelineUtility? utility;

    public ReferenceBinder? ReferenceBinder => Node.Below<ReferenceBinder>(inactive: true);

    public Director? Director => Node.Below<Director>(inactive: true);

    public bool IsPreparing => utility is { IsReady: false };

    public IEnumerator<Wait> PrepareResources()
    {
        if (Director is { } director)
            utility ??= new TimelineUtility(director);
        while (IsAlive && IsPreparing)
            yield return Wait.Frame;
    }

    /// <summary>
    /// Plays the timeline. The routine ends with the timeline, also if that is stopped; all that the timeline has changed is
    /// restored then.
    /// </summary>
    public virtual IEnumerator<Wait> Play(Action<IEventContext> observer)
    {
        if (Director is not { } director)
            yield break;
        try
        {
            events = observer;
            director.AtEnd = DirectorEnd.Hold;
            director.Play();
            director.Evaluate();
            while (director is { IsAlive: true, State: not DirectorState.Stopped } && director.Time < director.Duration)
                yield return Wait.Frame;
        }
        finally
        {
            events = null;
            director.Alive()?.Stop();
        }
    }

    public void OnRaise(IEventContext raised) => events?.Invoke(raised);

    public void Dispose() => utility?.Dispose();

    protected override void OnDestroy() => Dispose();
}

/// <summary>
/// The show of a normal attack. One of its camera tracks is chosen at random. Of several, the last is a spare and never chosen.
/// </summary>
public sealed class NormalObject : SkillObject
{
    public override IEnumerator<Wait> Play(Action<IEventContext> observer)
    {
        var takes = Director?.Asset?.Outputs.OfType<CameraTrack>().ToList() ?? [];
        var chosen = takes.Count > 2 ? Chance.Game.Pick(takes[..^1]) : takes.FirstOrDefault();
        takes.ForEach(take => take.IsMuted = take != chosen);
        return base.Play(observer);
    }
}

/// <summary>The show of a skill, as it is made ready and played.</summary>
public interface ISkillObject
{
    ReferenceBinder? ReferenceBinder { get; }
    Director? Director { get; }
    bool IsPreparing { get; }

    IEnumerator<Wait> PrepareResources();

    IEnumerator<Wait> Play(Action<IEventContext> observer);
}

namespace Nerith.Engine;

/// <summary>A track with clips of one type.</summary>
public abstract class Track<TClip> : Track where TClip : TrackClip
{
    [Authored] readonly List<TClip> clips = [];

    public override IReadOnlyList<TClip> Clips => clips;

    public TClip Add(TClip clip)
    {
        clip.Track = this;
        clips.Add(clip);
        return clip;
    }

    public void Remove(TClip clip)
    {
        if (!clips.Remove(clip))
            return;
        Leave(clip);
        clip.Track = null;
    }

    public void Clear()
    {
        while (clips.Count > 0)
            Remove(clips[^1]);
    }
}

/// <summary>
/// A track with clips of one type that acts on a component, a node, or an object that implements an interface.
/// </summary>
public abstract class Track<TClip, TTarget> : Track<TClip> where TClip : TrackClip where TTarget : class
{
    TTarget? attached;

    public override Type TargetType => typeof(TTarget);

    /// <summary>The object on which the track acts; null while there is none.</summary>
    public TTarget? Target => (TTarget?)FindTarget(typeof(TTarget));

    /// <summary>
    /// Called when the track gets an object to act on: at the beginning, or because the game has bound it to another
    /// one.
    /// </summary>
    protected virtual void Attach(TTarget target) { }

    /// <summary>Applies the present moment to the track's object. Without an object it is not called.</summary>
    protected virtual void Process(TTarget target, TrackFrame frame) => base.Process(frame);

    protected internal sealed override void Process(TrackFrame frame)
    {
        FindTarget();
        if (attached is not null)
            Process(attached, frame);
    }

    internal sealed override void FindTarget()
    {
        var target = Target;
        if (target == attached)
            return;
        GiveBack();
        attached = target;
        if (target is not null)
            Guard.Run(static call => call.Track.Attach(call.Target), (Track: this, Target: target));
    }

    internal override void Finish()
    {
        base.Finish();
        attached = null;
    }
}

/// <summary>Groups other tracks under one name, such as those of one figure.</summary>
public sealed class TrackGroup : Track;

/// <summary>A track for markers alone.</summary>
public sealed class MarkerTrack : Track;

namespace Nerith.Engine;

/// <summary>A track with clips of one kind.</summary>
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

/// <summary>A track with clips of one kind that acts on a component, a node, or what implements an interface.</summary>
public abstract class Track<TClip, TTarget> : Track<TClip> where TClip : TrackClip where TTarget : class
{
    TTarget? attached;

    public override Type TargetType => typeof(TTarget);

    /// <summary>What it acts on; none while nothing fits.</summary>
    public TTarget? Target => (TTarget?)FindTarget(typeof(TTarget));

    /// <summary>The track turns to something: at the beginning, or because the game has bound it to something else.</summary>
    protected virtual void Attach(TTarget target) { }

    /// <summary>Shows the moment on what it acts on. While there is nothing to act on, it does not run.</summary>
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

/// <summary>Holds other tracks together under one name, such as those of one figure.</summary>
public sealed class TrackGroup : Track;

/// <summary>A track for markers alone.</summary>
public sealed class MarkerTrack : Track;

namespace Nerith.Timeline;

/// <summary>
/// Base class of tracks that handle one clip at a time, the first with any weight, and are notified when playback enters
/// and leaves it. Evaluations without playback do not count, and a clip that lasts until the end of the timeline is not
/// left.
/// </summary>
public abstract class ObservedTrack<TClip> : Track<TClip> where TClip : TrackClip
{
    readonly ObserveClip<TClip> observer = new();

    protected virtual void OnClipIn(TClip clip) { }

    protected virtual void OnClipping(TClip clip) { }

    protected virtual void OnClipOut(TClip clip) { }

    protected override void Begin() => observer.Reset();

    protected sealed override void Process(TrackFrame frame)
    {
        var (left, entered) = observer.Observe(Clips, frame);
        if (left is not null)
            OnClipOut(left);
        if (entered is not null)
            OnClipIn(entered);
        if (!frame.IsEvaluation && observer.Current is { } current)
            OnClipping(current);
    }
}

/// <summary>
/// Like <see cref="ObservedTrack{TClip}"/>, for tracks that are bound to a target. Without a target, notifications are
/// delayed.
/// </summary>
public abstract class ObservedTrack<TClip, TTarget> : Track<TClip, TTarget> where TClip : TrackClip where TTarget : class
{
    readonly ObserveClip<TClip> observer = new();

    protected virtual void OnClipIn(TClip clip, TTarget target) { }

    protected virtual void OnClipping(TClip clip, TTarget target) { }

    protected virtual void OnClipOut(TClip clip, TTarget target) { }

    protected override void Begin() => observer.Reset();

    protected sealed override void Process(TTarget target, TrackFrame frame)
    {
        var (left, entered) = observer.Observe(Clips, frame);
        if (left is not null)
            OnClipOut(left, target);
        // Leaving or entering a clip may have bound the track to another target.
        if (entered is not null)
            OnClipIn(entered, Target ?? target);
        if (!frame.IsEvaluation && observer.Current is { } current)
            OnClipping(current, Target ?? target);
    }
}

/// <summary>Remembers the current clip of the last played frame, and reports changes.</summary>
public sealed class ObserveClip<TClip> where TClip : TrackClip
{
    public TClip? Current { get; private set; }

    public void Reset() => Current = null;

    public (TClip? Left, TClip? Entered) Observe(IReadOnlyList<TClip> clips, TrackFrame frame)
    {
        if (frame.IsEvaluation)
            return default;
        var before = Current;
        Current = null;
        for (var i = 0; i < clips.Count && Current is null; i++)
            if (clips[i].Weight > 0)
                Current = clips[i];
        return before == Current ? default : (before, Current);
    }
}

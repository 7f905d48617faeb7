namespace Nerith.Timeline;

/// <summary>
/// A track that knows one clip at a time, the first that has any weight, and hears when playback comes to it and leaves it.
/// Evaluations pass it by, and the clip within which the timeline ends is not left.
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

/// <summary>The same for a track that acts on something. While that is missing, the events wait.</summary>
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
        // Leaving or entering a clip may have bound the track to something else.
        if (entered is not null)
            OnClipIn(entered, Target ?? target);
        if (!frame.IsEvaluation && observer.Current is { } current)
            OnClipping(current, Target ?? target);
    }
}

/// <summary>Keeps the clip that was current in the last frame that was played.</summary>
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

namespace Qel.Graphics.PostEffect;

/// <summary>
/// A track whose changes stay when its timeline has played to the end: a memory that begins in one scene goes on in the
/// next. If the timeline is broken off, or the track changes its target, the old values return.
/// </summary>
public abstract class LastingTrack<TClip, TTarget> : Track<TClip, TTarget> where TClip : TrackClip where TTarget : class
{
    bool isPlayedOut;

    protected override void Begin() => isPlayedOut = false;

    protected override void End() =>
        isPlayedOut = Director is { } director && director.Time >= director.Duration - TimelineEasingAnimation.Lead;

    /// <summary>Remembers a value that the track is going to change.</summary>
    protected void Remember<T>(Func<T> read, Action<T> write) => Borrow(read, before =>
    {
        if (!isPlayedOut)
            write(before);
    });

    /// <summary>The weights of all clips together.</summary>
    protected float TotalWeight
    {
        get
        {
            var total = 0f;
            for (var i = 0; i < Clips.Count; i++)
                total += Clips[i].Weight;
            return total;
        }
    }
}

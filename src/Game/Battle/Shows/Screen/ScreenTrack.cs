namespace Nerith.SkillSystem;

/// <summary>
/// A track whose clips change the look of the screen. Clips are not blended: of several at once, the first with a strength
/// above 0 counts. Between clips and after the timeline, the values named by <see cref="Keep"/> are restored.
/// </summary>
public abstract class ScreenTrack<TClip, TTarget> : Track<TClip, TTarget> where TClip : ScreenClip where TTarget : class
{
    readonly List<Action> restorers = [];
    bool hasActed;

    /// <summary>Applies a clip. The values have been restored to their originals before.</summary>
    protected abstract void Apply(TTarget target, TClip clip, float strength);

    protected sealed override void Process(TTarget target, TrackFrame frame)
    {
        if (hasActed)
            restorers.ForEach(static restore => restore());
        hasActed = false;
        for (var i = 0; i < Clips.Count && !hasActed; i++)
            if (Clips[i] is { IsActive: true, Strength: > 0 } clip)
            {
                hasActed = true;
                Apply(target, clip, clip.Strength);
            }
    }

    /// <summary>Names a value that <see cref="Apply"/> changes, so that it can be restored.</summary>
    protected void Keep<T>(Func<T> read, Action<T> write)
    {
        var before = read();
        Action restore = () => write(before);
        restorers.Add(restore);
        Borrow(() => restore, _ =>
        {
            restore();
            restorers.Remove(restore);
        });
    }
}

/// <summary>A time in which an effect lies over the whole picture.</summary>
public abstract class ScreenClip : TrackClip
{
    /// <summary>
    /// The clip's strength from 0 to 1. It follows from the clip's own easing; overlapping clips don't change it.
    /// </summary>
    public virtual float Strength
    {
        get
        {
            var passed = Progress * Duration;
            var left = Duration - passed;
            if (passed < EaseIn)
                return BlendIn.At((float)(passed / EaseIn));
            return left < EaseOut ? 1 - BlendOut.At((float)(1 - left / EaseOut)) : 1;
        }
    }
}

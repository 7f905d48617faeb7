namespace Nerith.SkillSystem;

/// <summary>
/// Changes the look of the screen while a clip lasts. Clips do not mix: the first that has any strength acts. Between
/// clips, and however the timeline ends, all that the track keeps is as it found it.
/// </summary>
public abstract class ScreenTrack<TClip, TTarget> : Track<TClip, TTarget> where TClip : ScreenClip where TTarget : class
{
    readonly List<Action> restorers = [];
    bool hasActed;

    /// <summary>Writes a clip over the values as they were found.</summary>
    protected abstract void Apply(TTarget target, TClip clip, float strength);

    protected sealed override void Process(TTarget target, TrackFrame frame)
    {
        if (hasActed)
            restorers.ForEach(static restore => restore());
        hasActed = false;
        for (var i = 0; i < Clips.Count && !hasActed; i++)
            if (Clips[i] is { IsActive: true, Strength: > 0 and var strength } clip)
            {
                hasActed = true;
                Apply(target, clip, strength);
            }
    }

    /// <summary>Names a value that <see cref="Apply"/> changes.</summary>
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

public abstract class ScreenClip : TrackClip
{
    /// <summary>From 0 to 1, by its own easing alone; a clip that overlaps it takes nothing away.</summary>
    public virtual float Strength => (Progress * Duration) switch
    {
        var passed when passed < EaseIn => BlendIn.At((float)(passed / EaseIn)),
        var passed when passed > Duration - EaseOut => 1 - BlendOut.At((float)(1 - (Duration - passed) / EaseOut)),
        _ => 1
    };
}

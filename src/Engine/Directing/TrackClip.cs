using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A stretch of time on a track. Each type of track has its own type of clip, whose authored fields say what happens.
/// The director keeps <see cref="Weight"/> and <see cref="Time"/> up to date.
/// </summary>
[AuthoredRecord]
public abstract class TrackClip
{
    double passed;

    [Authored] public string Name { get; set; } = "";

    /// <summary>Seconds from the beginning of the timeline.</summary>
    [Authored] public double Start { get; set; }

    [Authored, DefaultValue(1.0)] public double Duration { get; set; } = 1;

    /// <summary>The time in its content at which the clip begins.</summary>
    [Authored, DefaultValue(0.0)] public double ClipIn { get; set; }

    [Authored, DefaultValue(1.0)] public double Speed { get; set; } = 1;

    /// <summary>
    /// Seconds in which the weight grows at the beginning. Clips that overlap cross-fade over their common time
    /// instead.
    /// </summary>
    [Authored, DefaultValue(0.0)] public double EaseIn { get; set; }

    [Authored, DefaultValue(0.0)] public double EaseOut { get; set; }

    /// <summary>The curve by which the weight grows, from 0 to 1 in one second.</summary>
    [Authored] public Curve BlendIn { get; set; } = Curve.Smooth;

    /// <summary>The curve by which the next clip's weight grows, while that of this clip falls.</summary>
    [Authored] public Curve BlendOut { get; set; } = Curve.Smooth;

    public double End => Start + Duration;

    /// <summary>The track of the clip, once it has been added to one.</summary>
    public Track? Track { get; internal set; }

    public Director? Director => Track?.Director;

    /// <summary>Whether the timeline stands within the clip now.</summary>
    public bool IsActive { get; private set; }

    /// <summary>The clip's share of the result: 1 in its middle, 0 outside.</summary>
    public float Weight { get; private set; }

    /// <summary>The time in its content that is played now, in seconds.</summary>
    public double Time { get; private set; }

    /// <summary>The share of the clip's duration that has passed, from 0 to 1.</summary>
    public float Progress => Duration <= 0 ? 1 : (float)Math.Clamp(passed / Duration, 0, 1);

    internal bool IsEntered { get; set; }

    /// <summary>Called when playback reaches the clip.</summary>
    protected internal virtual void Enter() { }

    /// <summary>
    /// Called in every frame in which the timeline stands within the clip, unless its track mixes the clips itself.
    /// </summary>
    protected internal virtual void Process(TrackFrame frame) { }

    /// <summary>Called when playback has left the clip, or the timeline has ended within it.</summary>
    protected internal virtual void Exit() { }

    /// <summary>The object on which the clip's track acts, as a type.</summary>
    protected T? Target<T>() where T : class => Track?.FindTarget(typeof(T)) as T;

    internal void Place(double now, bool isEnd)
    {
        passed = now - Start;
        Time = ClipIn + passed * Speed;
        // At the very end the last clips stay active, so that a held timeline shows its last moment.
        IsActive = !Track!.IsSilent && now >= Start && (now < End || isEnd && End >= now);
        Weight = IsActive
            ? Share(passed, EaseIn, BlendIn, isStart: true) * Share(End - now, EaseOut, BlendOut, isStart: false)
            : 0;
    }

    /// <summary>The weight at a distance from one of the clip's ends.</summary>
    float Share(double distance, double ease, Curve curve, bool isStart)
    {
        var clips = Track!.Clips;
        for (var i = 0; i < clips.Count; i++)
        {
            var other = clips[i];
            if (isStart && other.Start < Start && other.End > Start)
                ease = other.End - Start;
            else if (!isStart && other.Start > Start && other.Start < End)
                ease = End - other.Start;
        }
        if (distance >= ease)
            return 1;
        // Both curves run from 0 to 1 in time, so that one clip gains what the other loses.
        return isStart ? curve.At((float)(distance / ease)) : 1 - curve.At((float)(1 - distance / ease));
    }
}

using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A stretch of a track. Each kind of track has its own kind of clip, whose authored fields say what happens there. The
/// director keeps <see cref="Weight"/> and <see cref="Time"/> up to date.
/// </summary>
[AuthoredRecord]
public abstract class TrackClip
{
    double passed;

    [Authored] public string Name { get; set; } = "";

    /// <summary>Seconds from the beginning of the timeline.</summary>
    [Authored] public double Start { get; set; }

    [Authored, DefaultValue(1.0)] public double Duration { get; set; } = 1;

    /// <summary>How far into its content it begins.</summary>
    [Authored, DefaultValue(0.0)] public double ClipIn { get; set; }

    [Authored, DefaultValue(1.0)] public double Speed { get; set; } = 1;

    /// <summary>Seconds in which its weight grows at the beginning; where it overlaps another clip, they cross instead.</summary>
    [Authored, DefaultValue(0.0)] public double EaseIn { get; set; }

    [Authored, DefaultValue(0.0)] public double EaseOut { get; set; }

    /// <summary>How the weight grows, from 0 to 1 in one second of its own.</summary>
    [Authored] public Curve BlendIn { get; set; } = Curve.Smooth;

    /// <summary>How the weight of what follows grows, while that of this clip falls.</summary>
    [Authored] public Curve BlendOut { get; set; } = Curve.Smooth;

    public double End => Start + Duration;

    /// <summary>The track it lies on, once it has been added to one.</summary>
    public Track? Track { get; internal set; }

    public Director? Director => Track?.Director;

    /// <summary>Whether the timeline stands within it now.</summary>
    public bool IsActive { get; private set; }

    /// <summary>How much it counts now: 1 in its middle, 0 outside.</summary>
    public float Weight { get; private set; }

    /// <summary>Seconds into its content now.</summary>
    public double Time { get; private set; }

    /// <summary>The share of its duration that has passed, from 0 to 1.</summary>
    public float Progress => Duration <= 0 ? 1 : (float)Math.Clamp(passed / Duration, 0, 1);

    internal bool IsEntered { get; set; }

    /// <summary>Playback has come to the clip.</summary>
    protected internal virtual void Enter() { }

    /// <summary>Runs in every frame in which the timeline stands within the clip, unless its track mixes the clips itself.</summary>
    protected internal virtual void Process(TrackFrame frame) { }

    /// <summary>Playback has left the clip, or the timeline has ended within it.</summary>
    protected internal virtual void Exit() { }

    /// <summary>What the clip's track acts on, or what its node has of a type.</summary>
    protected T? Target<T>() where T : class => Track?.FindTarget(typeof(T)) as T;

    internal void Place(double now, bool isEnd)
    {
        passed = now - Start;
        Time = ClipIn + passed * Speed;
        // At the very end the last clips stay, so that a held timeline shows its last moment.
        IsActive = !Track!.IsSilent && now >= Start && (now < End || isEnd && End >= now);
        Weight = IsActive ? Share(passed, EaseIn, BlendIn, isStart: true) * Share(End - now, EaseOut, BlendOut, isStart: false) : 0;
    }

    /// <summary>How far it has come in at a distance from one of its ends.</summary>
    float Share(double distance, double ease, Curve curve, bool isStart)
    {
        var clips = Track!.Clips;
        for (var i = 0; i < clips.Count; i++)
            if (clips[i] is var other && (isStart ? other.Start < Start && other.End > Start : other.Start > Start && other.Start < End))
                ease = isStart ? other.End - Start : End - other.Start;
        if (distance >= ease)
            return 1;
        // Both curves are drawn from 0 to 1 in time, so that what one clip loses another gains.
        return isStart ? curve.At((float)(distance / ease)) : 1 - curve.At((float)(1 - distance / ease));
    }
}

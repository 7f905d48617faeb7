using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Plays other timelines, and other objects, as parts of this one.</summary>
public sealed class ControlTrack : Track<ControlClip>
{
    protected internal override void Begin()
    {
        foreach (var node in Clips.Where(clip => clip.Activates).Select(clip => clip.Source.In(Director))
            .OfType<Scenode>().Distinct())
            Borrow(() => node.ActiveSelf, value => node.ActiveSelf = value);
    }

    protected internal override void Process(TrackFrame frame)
    {
        // Ended clips come first, because the active one may use the same node.
        for (var i = 0; i < Clips.Count; i++)
            if (!Clips[i].IsActive && !IsInUse(Clips[i].Source))
                Clips[i].Release();
        base.Process(frame);
    }

    protected internal override void End()
    {
        foreach (var clip in Clips)
            clip.Release();
    }

    bool IsInUse(Exposed<Scenode> source)
    {
        for (var i = 0; i < Clips.Count; i++)
            if (Clips[i].IsActive && Clips[i].Source == source)
                return true;
        return false;
    }
}

/// <summary>Switches a node on, and plays the director on it together with this timeline.</summary>
public sealed class ControlClip : TrackClip
{
    [Authored] public Exposed<Scenode> Source { get; set; }

    /// <summary>Whether the node is active only while a clip controls it.</summary>
    [Authored, DefaultValue(true)] public bool Activates { get; set; } = true;

    protected internal override void Process(TrackFrame frame)
    {
        if (Source.In(Director) is not { } node)
            return;
        if (Activates)
            node.ActiveSelf = true;
        node.Get<Director>()?.Follow(Time, frame);
    }

    internal void Release()
    {
        if (Source.In(Director) is not { } node)
            return;
        if (Activates)
            node.ActiveSelf = false;
        node.Get<Director>()?.StopFollowing();
    }
}

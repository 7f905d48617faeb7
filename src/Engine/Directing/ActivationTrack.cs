using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Keeps a node active exactly while the timeline stands within a clip.</summary>
public sealed class ActivationTrack : Track<ActivationClip, Scenode>
{
    [Authored, DefaultValue(AfterTimeline.Revert)] public AfterTimeline After { get; set; }

    protected override void Attach(Scenode node)
    {
        if (After == AfterTimeline.Revert)
            Borrow(() => node.ActiveSelf, value => node.ActiveSelf = value);
    }

    protected override void Process(Scenode node, TrackFrame frame) => node.ActiveSelf = IsAnyActive;

    protected internal override void End()
    {
        if (After is AfterTimeline.Active or AfterTimeline.Inactive)
            Target?.ActiveSelf = After == AfterTimeline.Active;
    }
}

/// <summary>How a timeline leaves the nodes that it has switched on and off.</summary>
public enum AfterTimeline { Revert, Active, Inactive, Leave }

public sealed class ActivationClip : TrackClip;

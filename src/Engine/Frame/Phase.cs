namespace Nerith.Engine;

/// <summary>The steps of a frame, in their order.</summary>
public enum Phase
{
    /// <summary>Finished loads and transfers, and what awaiting methods have left to do.</summary>
    Deliver,
    /// <summary>Window, keyboard and pointer.</summary>
    Input,
    Start,
    Update,
    /// <summary>Per-frame streams and timers.</summary>
    Streams,
    Routines,
    Tweens,
    /// <summary>Animators.</summary>
    Animate,
    /// <summary>Timelines; their markers and the animators' events fire before anything is drawn.</summary>
    Direct,
    /// <summary>Constraints, then spring bones.</summary>
    Constrain,
    LateUpdate,
    Layout,
    /// <summary>Cameras: hooks before drawing, drawing, image passes.</summary>
    Draw,
    /// <summary>The interface over everything.</summary>
    DrawInterface,
    Present,
    /// <summary>Deferred destruction, scene loads.</summary>
    End
}

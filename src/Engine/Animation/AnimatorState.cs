using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>One thing to do: a clip, a blend of several, curves drawn right here, or just waiting.</summary>
[AuthoredRecord]
public sealed class AnimatorState
{
    AnimationClip? drawn;

    [Authored] public string Name { get; set; } = "";

    /// <summary>Seconds of a state that has no clip.</summary>
    [Authored, DefaultValue(1f)] public float Length { get; set; } = 1;

    /// <summary>Whether its own curves start anew at their end.</summary>
    [Authored, DefaultValue(false)] public bool Loops { get; set; }

    [Authored] public List<ClipChannel> Channels { get; set; } = [];

    [Authored] public List<ClipEvent> Events { get; set; } = [];

    /// <summary>Its own curves as a clip.</summary>
    internal AnimationClip Drawn => drawn ??= new AnimationClip
    {
        Name = Name,
        Length = Length,
        Loops = Loops,
        Channels = Channels,
        Events = Events
    };

    /// <summary>The name of its clip.</summary>
    [Authored] public string? Clip { get; set; }

    [Authored] public StateBlend? Blend { get; set; }

    [Authored, DefaultValue(1f)] public float Speed { get; set; } = 1;

    /// <summary>A parameter that says how far it has played, from 0 to 1, in place of the clock.</summary>
    [Authored] public string? TimeParameter { get; set; }

    /// <summary>Checked in their order.</summary>
    [Authored] public List<AnimatorTransition> Transitions { get; set; } = [];

    [Authored] public List<StateBehaviour> Behaviours { get; set; } = [];
}

/// <summary>A way to another state.</summary>
[AuthoredRecord]
public sealed class AnimatorTransition
{
    [Authored] public string To { get; set; } = "";

    /// <summary>How long the two states mix.</summary>
    [Authored, DefaultValue(0.2f)] public float Seconds { get; set; } = 0.2f;

    /// <summary>How often the state must have played: 1 waits for its end; below 1, every pass has its moment.</summary>
    [Authored] public float? ExitTime { get; set; }

    /// <summary>All must hold, such as "Run", "!Down" or "Speed > 0.5".</summary>
    [Authored] public List<AnimatorCondition> When { get; set; } = [];

    /// <summary>Whose transitions may take over before this one has ended.</summary>
    [Authored, DefaultValue(Interruption.None)] public Interruption Interruption { get; set; }
}

/// <summary>What may cut a transition short before it has ended, besides the game itself.</summary>
public enum Interruption { None, Source, Target }

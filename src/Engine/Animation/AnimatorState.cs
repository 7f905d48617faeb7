using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>A state of an animator: it plays a clip, a blend of several, or curves of its own, or just waits.</summary>
[AuthoredRecord]
public sealed class AnimatorState
{
    AnimationClip? drawn;

    [Authored] public string Name { get; set; } = "";

    /// <summary>The length in seconds of a state without a clip.</summary>
    [Authored, DefaultValue(1f)] public float Length { get; set; } = 1;

    /// <summary>Whether the state's own curves repeat.</summary>
    [Authored, DefaultValue(false)] public bool Loops { get; set; }

    [Authored] public List<ClipChannel> Channels { get; set; } = [];

    [Authored] public List<ClipEvent> Events { get; set; } = [];

    /// <summary>
    /// The clip made of the curves that stand in the state itself, as opposed to those of <see cref="Clip"/>.
    /// </summary>
    internal AnimationClip Drawn => drawn ??= new AnimationClip
    {
        Name = Name,
        Length = Length,
        Loops = Loops,
        Channels = Channels,
        Events = Events
    };

    /// <summary>The name of the state's clip.</summary>
    [Authored] public string? Clip { get; set; }

    [Authored] public StateBlend? Blend { get; set; }

    [Authored, DefaultValue(1f)] public float Speed { get; set; } = 1;

    /// <summary>The parameter that sets the position in the state, from 0 to 1, in place of the clock.</summary>
    [Authored] public string? TimeParameter { get; set; }

    /// <summary>The transitions to other states, checked in this order.</summary>
    [Authored] public List<AnimatorTransition> Transitions { get; set; } = [];

    [Authored] public List<StateBehaviour> Behaviours { get; set; } = [];
}

/// <summary>A transition to another state.</summary>
[AuthoredRecord]
public sealed class AnimatorTransition
{
    [Authored] public string To { get; set; } = "";

    /// <summary>The seconds in which the two states blend.</summary>
    [Authored, DefaultValue(0.2f)] public float Seconds { get; set; } = 0.2f;

    /// <summary>
    /// How many times the state must have played: 1 waits for its end. Below 1, a state that loops can be left in every
    /// pass.
    /// </summary>
    [Authored] public float? ExitTime { get; set; }

    /// <summary>The conditions, which must all hold, such as "Run", "!Down" or "Speed > 0.5".</summary>
    [Authored] public List<AnimatorCondition> When { get; set; } = [];

    /// <summary>The state whose transitions may interrupt this one.</summary>
    [Authored, DefaultValue(Interruption.None)] public Interruption Interruption { get; set; }
}

/// <summary>The state whose transitions may interrupt another transition. The game may always do so.</summary>
public enum Interruption { None, Source, Target }

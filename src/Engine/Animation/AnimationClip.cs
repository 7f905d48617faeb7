using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// An animation: values of nodes and components over time, and methods to call at certain times. It fits every tree
/// that has the nodes it names.
/// </summary>
[AuthoredAsset]
public sealed class AnimationClip
{
    Func<List<ClipChannel>>? read;

    public AnimationClip() { }

    /// <summary>A clip whose channels are read when they are first needed.</summary>
    internal AnimationClip(Func<List<ClipChannel>> read) => this.read = read;

    [Authored] public string Name { get; set; } = "";

    /// <summary>The length in seconds.</summary>
    [Authored] public float Length { get; set; }

    /// <summary>Whether the clip repeats; otherwise its last pose stays.</summary>
    [Authored, DefaultValue(false)] public bool Loops { get; set; }

    /// <summary>
    /// The name of one of the <see cref="Animator.OwnClips"/> that is played instead, so that the clip suits every
    /// figure.
    /// </summary>
    [Authored] public string? StandsFor { get; set; }

    /// <summary>The expression or vowel of a clip that is meant for a face.</summary>
    [Authored] public string? Expression { get; set; }

    [Authored]
    public List<ClipChannel> Channels
    {
        get
        {
            if (field is null)
            {
                field = read?.Invoke() ?? [];
                read = null;
            }
            return field;
        }
        set;
    }

    /// <summary>The events, in the order of their times.</summary>
    [Authored] public List<ClipEvent> Events { get; set; } = [];

    /// <summary>The time in the clip that is shown after so many seconds, also past its end.</summary>
    public float Moment(double seconds)
    {
        if (Length <= 0)
            return 0;
        return Loops
            ? (float)(seconds - Math.Floor(seconds / Length) * Length)
            : (float)Math.Clamp(seconds, 0, Length);
    }

    /// <summary>Whether a node of this name is animated, and not kept as it is from the beginning to the end.</summary>
    public bool Moves(string node)
    {
        const int Moments = 16;
        const float Least = 0.01f;
        return Channels.Any(channel => Path.GetFileName(channel.Node) == node && Enumerable.Range(1, Moments)
            .Any(moment => Vector4.Distance(channel.At(0), channel.At(Length * moment / Moments)) > Least));
    }

    /// <summary>The rotation of a node by the time in the clip.</summary>
    public Func<float, Quaternion> TurnOf(string node)
    {
        var turn = Channels.Find(channel => channel.Value == "Transform.LocalRotation" && Path.GetFileName(channel.Node) == node);
        return time => turn?.At(time).AsQuaternion() ?? Quaternion.Identity;
    }

    /// <summary>Where the clip has a node as it begins; null if it never places it.</summary>
    public Vector3? PlaceOf(string node) =>
        Channels.Find(channel => channel.Value == "Transform.LocalPosition" && Path.GetFileName(channel.Node) == node)?.At(0).AsVector3();

    public override string ToString() => Name;
}

/// <summary>One value of one node over time.</summary>
[AuthoredRecord]
public abstract class ClipChannel
{
    /// <summary>The path of names from the animated root to the node; empty for the root itself.</summary>
    [Authored] public string Node { get; set; } = "";

    /// <summary>
    /// The value that changes, such as "CanvasGroup.Alpha", "Transform.LocalPosition.X", "Node.ActiveSelf" or
    /// "Morph.smile".
    /// </summary>
    [Authored] public string Value { get; set; } = "";

    /// <summary>The value at a time within the clip, in as many components as it has.</summary>
    internal abstract Vector4 At(float time);
}

/// <summary>Animates a single number along a curve.</summary>
[AuthoredRecord]
public sealed class CurveChannel : ClipChannel
{
    [Authored] public Curve Curve { get; set; } = null!;

    internal override Vector4 At(float time) => new(Curve.At(time), 0, 0, 0);
}

/// <summary>Calls a method of one of the animated root's components when the clip passes a moment.</summary>
[AuthoredRecord]
public sealed class ClipEvent
{
    /// <summary>Seconds from the clip's start.</summary>
    [Authored] public float Time { get; set; }

    [Authored] public string Call { get; set; } = "";

    /// <summary>The argument for a method that takes one.</summary>
    [Authored] public string? Argument { get; set; }
}

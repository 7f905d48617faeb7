using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// A recorded movement: values of nodes and components over time, and calls at moments. It fits every tree that has the
/// nodes it names.
/// </summary>
[AuthoredAsset]
public sealed class AnimationClip
{
    Func<List<ClipChannel>>? read;

    public AnimationClip() { }

    /// <summary>A clip whose channels are read when they are first needed.</summary>
    internal AnimationClip(Func<List<ClipChannel>> read) => this.read = read;

    [Authored] public string Name { get; set; } = "";

    /// <summary>Seconds.</summary>
    [Authored] public float Length { get; set; }

    /// <summary>Whether it starts anew at its end; otherwise its last pose stays.</summary>
    [Authored, DefaultValue(false)] public bool Loops { get; set; }

    /// <summary>The name of one of the <see cref="Animator.OwnClips"/> that plays in its place, so that it suits every figure.</summary>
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

    /// <summary>In the order of their times.</summary>
    [Authored] public List<ClipEvent> Events { get; set; } = [];

    /// <summary>The moment of the recording that belongs to a time that may lie past the end.</summary>
    public float Moment(double seconds) =>
        Length <= 0 ? 0 : Loops ? (float)(seconds - Math.Floor(seconds / Length) * Length) : (float)Math.Clamp(seconds, 0, Length);

    public override string ToString() => Name;
}

/// <summary>One value of one node over time.</summary>
[AuthoredRecord]
public abstract class ClipChannel
{
    /// <summary>The names that lead from the animated root to the node; empty for the root itself.</summary>
    [Authored] public string Node { get; set; } = "";

    /// <summary>What changes, such as "CanvasGroup.Alpha", "Transform.LocalPosition.X", "Node.ActiveSelf" or "Morph.smile".</summary>
    [Authored] public string Value { get; set; } = "";

    /// <summary>The value at a time within the clip, in as many parts as it has.</summary>
    internal abstract Vector4 At(float time);
}

/// <summary>A single number drawn as a curve.</summary>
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

    /// <summary>Given to a method that takes one.</summary>
    [Authored] public string? Argument { get; set; }
}

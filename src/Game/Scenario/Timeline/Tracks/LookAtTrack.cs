using Nerith.Figures;
using Nerith.Timeline;

namespace Nerith.Scenario.Timeline;

/// <summary>
/// Sets the weights of a constraint's sources from its clips, so that a gaze moves smoothly from one to the next. Between
/// clips it stays as it is.
/// </summary>
public sealed class LookAtTrack : Track<LookAtClip, Constraint>
{
    protected override void Process(Constraint gaze, TrackFrame frame)
    {
        var isLed = false;
        for (var i = 0; i < Clips.Count; i++)
        {
            if (Clips[i] is not { Weight: > 0 } clip || clip.SourceIn(gaze) is not { } source)
                continue;
            // Reset all weights first: earlier clips, and jumps out of a clip, leave theirs behind.
            if (!isLed)
                gaze.Sources.ForEach(static other => other.Weight = 0);
            isLed = true;
            source.Weight += clip.Weight;
        }
    }
}

public sealed class LookAtClip : TrackClip
{
    /// <summary>Index of the source among those of the constraint.</summary>
    [Authored] public int Target { get; set; }

    /// <summary>
    /// The new target of the source: the face of a figure, in whichever costume she is, or any other node.
    /// </summary>
    [Authored] public Exposed<Scenode>? At { get; set; }

    internal ConstraintSource? SourceIn(Constraint gaze)
    {
        var source = gaze.Sources.ElementAtOrDefault(Target);
        if (At?.In(Director) is { } seen)
            source?.Target = seen.FaceOrSelf();
        return source;
    }
}

/// <summary>Switches whether a heroine's neck and head follow her gaze. The last clip's setting stays.</summary>
public sealed class LookAtActivationTrack : Track<LookAtActivationClip, ScenarioPcProperties>;

public sealed class LookAtActivationClip : TrackClip
{
    [Authored] public bool IsNeckActive { get; set; }
    [Authored] public bool IsHeadActive { get; set; }

    /// <summary>What she looks at; null for her own look-at target.</summary>
    [Authored] public Exposed<Transform>? Gaze { get; set; }

    protected override void Process(TrackFrame frame)
    {
        if (Target<ScenarioPcProperties>() is not { } points || points.Node.Get<LiveFigure>() is not { } figure)
            return;
        figure.IsAttentive = IsNeckActive || IsHeadActive;
        // Her constraints stay on, because she turns away smoothly.
        if (!figure.IsAttentive)
            return;
        figure.LooksAt = Gaze?.In(Director) ?? points.LookAtTarget;
        points.SK_Neck.Enabled = IsNeckActive;
        points.SK_Head.Enabled = IsHeadActive;
    }
}

using Nerith.Figures;
using Nerith.Timeline;

namespace Nerith.Scenario.Timeline;

/// <summary>Weighs a constraint's sources by its clips, so that a gaze passes between them. Between clips it stays.</summary>
public sealed class LookAtTrack : Track<LookAtClip, Constraint>
{
    protected override void Process(Constraint gaze, TrackFrame frame)
    {
        var isLed = false;
        for (var i = 0; i < Clips.Count; i++)
        {
            if (Clips[i] is not { Weight: > 0 } clip || clip.SourceIn(gaze) is not { } source)
                continue;
            // What a clip has left behind, or a jump has cut off, must not pull at the gaze for ever.
            if (!isLed)
                gaze.Sources.ForEach(static other => other.Weight = 0);
            isLed = true;
            source.Weight += clip.Weight;
        }
    }
}

public sealed class LookAtClip : TrackClip
{
    /// <summary>The place of its source among those of the constraint.</summary>
    [Authored] public int Target { get; set; }

    /// <summary>What that source is to be: the face of a figure, whichever costume she wears by then, or any other node.</summary>
    [Authored] public Exposed<Scenode>? At { get; set; }

    internal ConstraintSource? SourceIn(Constraint gaze)
    {
        var source = gaze.Sources.ElementAtOrDefault(Target);
        if (At?.In(Director) is { } seen)
            source?.Target = seen.FaceOrSelf();
        return source;
    }
}

/// <summary>Lets a heroine's neck and head turn to what she looks at, or not. The last clip's word holds.</summary>
public sealed class LookAtActivationTrack : Track<LookAtActivationClip, ScenarioPcProperties>;

public sealed class LookAtActivationClip : TrackClip
{
    [Authored] public bool IsNeckActive { get; set; }
    [Authored] public bool IsHeadActive { get; set; }

    /// <summary>Without it, her own look-at target.</summary>
    [Authored] public Exposed<Transform>? Gaze { get; set; }

    protected override void Process(TrackFrame frame)
    {
        if (Target<ScenarioPcProperties>() is not { } points || points.Node.Get<LiveFigure>() is not { } figure)
            return;
        figure.IsAttentive = IsNeckActive || IsHeadActive;
        // She turns away softly, for which her constraints have to go on.
        if (!figure.IsAttentive)
            return;
        figure.LooksAt = Gaze?.In(Director) ?? points.LookAtTarget;
        points.SK_Neck.Enabled = IsNeckActive;
        points.SK_Head.Enabled = IsHeadActive;
    }
}

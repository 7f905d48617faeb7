/*
 * Darkens the stage by the sum of each clip's weight times its blackness, so two half-weighted
 * clips of 1 and 0.6 give 0.8; at zero the stage gets its default colour back.
 */
using Nerith.Battle;

namespace Nerith.Timeline;

/// <summary>Darkens the stage behind the figures. Overlapping clips are added by their weights.</summary>
public sealed class BlackOutTrack : Track<BlackOutClip, BlackOuter>
{
    protected override void Attach(BlackOuter stage) => Borrow(() => stage, static lender => lender.Alive()?.DefaultColor());

    protected override void Process(BlackOuter stage, TrackFrame frame)
    {
        var blackness = Clips.Sum(static clip => clip.Weight * clip.Blackness);
        // One clip with weight and FadeFog is enough to fade the fog, even while it overlaps a
        // clip without.
        if (blackness > 0)
            stage.Black(blackness, false, Clips.Any(static clip => clip is { Weight: > 0, FadeFog: true }));
        else
            stage.DefaultColor();
    }
}

public sealed class BlackOutClip : TrackClip
{
    [Authored] public float Blackness { get; set; } = 1;
    [Authored] public bool FadeFog { get; set; } = true;
}

namespace Nerith.Scenario.Timeline;

/// <summary>Sets what closes a line. The last clip's setting stays.</summary>
public sealed class TextModeTrack : Track<TextModeClip, Presenter>;

public sealed class TextModeClip : TrackClip
{
    [Authored] public TextMode.Mode Mode { get; set; }
    [Authored] public TextMode.DurationMode DurationMode { get; set; }

    /// <summary>Duration of a line in sixtieths of a second, if it does not depend on the line's length.</summary>
    [Authored] public int DurationFrame { get; set; }

    protected override void Process(TrackFrame frame)
    {
        if (Target<Presenter>()?.TextMode is not { } reading)
            return;
        reading.SettingMode = Mode;
        reading.SettingDurationMode = DurationMode;
        reading.DurationFrame = DurationFrame;
    }
}

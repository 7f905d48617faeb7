namespace Nerith.Scenario.Timeline;

/// <summary>Sets how the story goes on after a line. The last clip's word holds.</summary>
public sealed class TextModeTrack : Track<TextModeClip, Presenter>;

public sealed class TextModeClip : TrackClip
{
    [Authored] public TextMode.Mode Mode { get; set; }
    [Authored] public TextMode.DurationMode DurationMode { get; set; }

    /// <summary>Sixtieths of a second for which a line stays, where its length does not decide.</summary>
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

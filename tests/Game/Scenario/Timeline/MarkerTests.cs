/*
 * Checks how TimelineMarkers turns the clips of a timeline and a list of handed-over times into
 * ordered stops. Every test builds the same small timeline with Markers() and then moves through
 * it with Take, Seek or NextSeparation, so changing one start time there shifts the expected
 * values of several tests.
 */
using Nerith.Scenario;
using Nerith.Scenario.Timeline;
using static Nerith.Scenario.TimelineMarkers;

namespace Nerith.Game.Tests;

public class MarkerTests
{
    [Fact]
    public void A_long_frame_meets_every_stop_once_and_in_order()
    {
        var markers = Markers(handedOver: [1, 1, (float)2.1]);

        // Six calls with the same time 6 walk through the stops one by one, because each Take
        // hands out the next stop not yet met.
        var met = Enumerable.Range(0, 6).Select(_ => markers.Take(6)).Select(static stop => stop switch
        {
            Choice choice => string.Join('/', choice.Answers.Select(static answer => answer.Text)),
            _ => stop?.GetType().Name,
        });

        Assert.Equal(["Pause", "Pause", "yes/no", "Goto", "alone", "Ending"], met);
    }

    [Fact]
    public void A_jump_skips_the_stops_before_its_label_and_a_jump_back_meets_them_again()
    {
        var markers = Markers();
        // Two clips are named branch, at 4 and at 0. Were the one at 0 chosen, Take(4.05) would
        // return the pause at 1 instead of null.
        markers.Seek(markers.DicLabel["branch"]);
        Assert.Null(markers.Take(4.05));
        markers.Seek(0);
        Assert.IsType<Pause>(markers.Take(1));
    }

    /// <summary>
    /// The targets follow from the starts in Markers: from 0.6 the pause at 1 is passed by 0.25,
    /// which gives 1.25.
    /// </summary>
    [Theory]
    [InlineData(0, 0.5)]     // the next line
    [InlineData(0.6, 1.25)]  // past its pause
    [InlineData(1.3, 2.1)]   // but never past a choice
    [InlineData(3, 3.99)]    // or a jump
    [InlineData(5.5, 6)]     // or the end
    public void A_tap_during_playback_skips_to_the_next_event_or_past_the_next_pause(double now, double target)
    {
        var markers = Markers();
        markers.Seek(now);
        Assert.Equal(target, markers.NextSeparation(now), 4);
    }

    static TimelineMarkers Markers(double[]? handedOver = null)
    {
        var timeline = new DirectorAsset();
        timeline.Add(new TextSwitcherTrack { Name = "Talk" }).Add(new TextSwitcherClip { Start = 0.5 });
        timeline.Add(new ScenarioPauseTrack { Name = "Pause" }).Add(new ScenarioPauseClip { Start = 1 });
        var first = timeline.Add(new TextSwitcherTrack { Name = "Choice1" });
        first.Add(new TextSwitcherClip { Start = 5, Text = "alone" });
        first.Add(new TextSwitcherClip { Start = 2.1, Text = "yes" });
        // As a float, 2.1 is slightly less than the double 2.1 of "yes", and both answers must
        // still join in one choice.
        timeline.Add(new TextSwitcherTrack { Name = "Choice2" }).Add(new TextSwitcherClip { Start = (float)2.1, Text = "no" });
        var labels = timeline.Add(new LabelTrack { Name = "Label" });
        labels.Add(new LabelClip { Start = 3.99, DestinatedLabel = "elsewhere" });
        labels.Add(new LabelClip { Start = 4, Name = "branch" });
        labels.Add(new LabelClip { Start = 0, Name = "branch" });
        labels.Add(new LabelClip { Start = 6, IsEnd = true });
        return new(timeline, handedOver ?? []);
    }
}

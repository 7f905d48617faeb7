using Nerith.ADV;
using Nerith.EventMacro.Timeline;

namespace Nerith.Scenario;

/// <summary>
/// Converts the rows from a script to clips of the timeline on its node: a line and a pause for each TALK.
/// </summary>
public sealed class TimelineEventMacro : Component
{
    /// <summary>Frames from the start of a line to its pause, and to its end.</summary>
    const int PauseFrame = 45, TalkFrames = 60;

    readonly List<double> pauseTimeList = [];

    public JsonCommandList CommandList { get; private set; } = new();

    public TalkTrack? TalkTrack { get; private set; }

    /// <summary>Times of the pauses in seconds.</summary>
    public IReadOnlyList<double> PauseTimeList => pauseTimeList;

    public bool IsInitialized { get; private set; }

    Director? Director => Node.Get<Director>();

    /// <summary>Sets the rows. This has no effect after the component has started.</summary>
    public void SetCommandList(JsonCommandList rows) => CommandList = rows;

    protected override void OnStart()
    {
        // Set this first, so that the scene starts even if a row is faulty.
        IsInitialized = true;
        if (CommandList.Count == 0 || Director?.Asset is not { } timeline)
            return;
        TalkTrack = GetTalkTrack();
        if (TalkTrack is null)
            return;
        TalkTrack.ClearClips();
        var frame = 0;
        foreach (var element in CommandList)
        {
            var row = new ScenarioRow(element);
            if (row.Command == "WAIT")
                frame += row.Int(0);
            else if (row.Command == "TALK")
                CreateTalkClip(frame, timeline.FrameRate, element);
        }
    }

    TalkTrack? GetTalkTrack() => Node.Get<Presenter>()?.TextEscapementer.Component is { } text
        ? TalkTrack.GetTrack<TalkTrack>(Director!, text)
        : null;

    void CreateTalkClip(int frame, double frameRate, JsonCommandElement row)
    {
        TalkTrack!.CreateClip(frame, frame + TalkFrames, frameRate, row);
        pauseTimeList.Add((frame + PauseFrame) / frameRate);
    }
}

using Nerith.ADV;
using Nerith.EventMacro.Timeline;

namespace Nerith.Scenario;

/// <summary>Lays the rows that a script has handed over on the timeline beside it: a line and a pause for each TALK.</summary>
public sealed class TimelineEventMacro : Component
{
    /// <summary>Frames of the timeline from the start of a line to its pause, and to its end.</summary>
    const int PauseFrame = 45, TalkFrames = 60;

    readonly List<double> pauseTimeList = [];

    public JsonCommandList CommandList { get; private set; } = new();

    public TalkTrack? TalkTrack { get; private set; }

    /// <summary>Seconds.</summary>
    public IReadOnlyList<double> PauseTimeList => pauseTimeList;

    public bool IsInitialized { get; private set; }

    Director? Director => Node.Get<Director>();

    /// <summary>They must come before its start.</summary>
    public void SetCommandList(JsonCommandList rows) => CommandList = rows;

    protected override void OnStart()
    {
        // First, so that not even a fault in a row keeps the scene from beginning.
        IsInitialized = true;
        if (CommandList.Count == 0 || Director?.Asset is not { } timeline || (TalkTrack = GetTalkTrack()) is null)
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

using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Plays a timeline on the nodes around it. A held timeline reports exactly its duration. Whatever its tracks have
/// borrowed is put back when it stops, also in the middle or because its node has gone.
/// </summary>
public sealed class Director : Component
{
    /// <summary>More than the error of a duration that is rounded to single precision.</summary>
    const double Rounding = 1e-4;

    static readonly StepList<Director> active = new();

    DirectorAsset? asset;
    double time, seen, initialTime;
    int startedIn = -1, ends;
    bool isLed, isPreview;

    /// <summary>The timeline. An awake director has its own copy.</summary>
    [Authored]
    public DirectorAsset? Asset
    {
        get
        {
            if (asset is null || Node is not { IsAwake: true } || asset.Director == this)
                return asset;
            if (asset.IsShared || asset.Director is not null)
                asset = Cloning.CopyRecord(asset);
            asset.Director = this;
            return asset;
        }
        set
        {
            Stop();
            asset = value;
        }
    }

    [Authored, DefaultValue(DirectorEnd.Stop)] public DirectorEnd AtEnd { get; set; }

    [Authored, DefaultValue(DirectorClock.Game)] public DirectorClock Clock { get; set; }

    /// <summary>Whether it plays as soon as its node is active.</summary>
    [Authored, DefaultValue(false)] public bool StartsByItself { get; set; }

    /// <summary>The speed. At 0 the timeline stands still, but its tracks are processed in every frame.</summary>
    [Authored, DefaultValue(1.0)] public double Speed { get; set; } = 1;

    /// <summary>The time at which the timeline starts.</summary>
    [Authored, DefaultValue(0.0)]
    public double InitialTime
    {
        get => initialTime;
        set
        {
            initialTime = value;
            if (State == DirectorState.Stopped)
                Time = value;
        }
    }

    /// <summary>The objects behind names in the timeline, if they are called otherwise or lie elsewhere.</summary>
    [Authored] public List<DirectorReference> References { get; set; } = [];

    public DirectorState State { get; private set; }

    public double Duration => Asset?.Duration ?? 0;

    /// <summary>Seconds from the beginning. A jump is shown in the next frame, or by <see cref="Evaluate"/>.</summary>
    public double Time
    {
        get => time;
        set
        {
            time = value;
            // A marker exactly at this time has not been passed yet.
            seen = Math.BitDecrement(value);
        }
    }

    /// <summary>Raised when the timeline has ended or was stopped.</summary>
    public event Action<Director>? Stopped;

    /// <summary>Plays the timeline from its present time; from its beginning if it has ended.</summary>
    public void Play()
    {
        if (State == DirectorState.Stopped && time >= Duration)
            Time = InitialTime;
        State = DirectorState.Playing;
        startedIn = Engine.Time.Frame;
        isPreview = false;
    }

    public void Pause()
    {
        if (State == DirectorState.Playing)
            State = DirectorState.Paused;
    }

    public void Resume()
    {
        if (State == DirectorState.Paused)
            Play();
    }

    /// <summary>Ends the timeline and goes back to its beginning.</summary>
    public void Stop()
    {
        if (State != DirectorState.Stopped)
            Finish();
        Time = InitialTime;
    }

    /// <summary>
    /// Shows the present moment at once without playing: no clip is entered or left, and no marker is raised.
    /// </summary>
    public void Evaluate()
    {
        if (State == DirectorState.Stopped)
        {
            State = DirectorState.Paused;
            isPreview = true;
        }
        Show(new TrackFrame(IsEvaluation: true, 0));
    }

    /// <summary>
    /// Finds the object behind a name in the timeline: a reference, the director's node ("."), a node below it, or any
    /// node in the scene.
    /// </summary>
    public IDestroyable? Resolve(string name)
    {
        foreach (var reference in References)
            if (reference.Name == name)
                return reference.To.Alive();
        if (name.Length == 0)
            return null;
        return name == "." ? Node : Node.Find(name) ?? Node.FindBelow(name) ?? Scenes.FindNode(name);
    }

    /// <summary>Sets the object behind a name for this director; null removes it.</summary>
    public void SetReference(string name, IDestroyable? to)
    {
        References.RemoveAll(reference => reference.Name == name);
        if (to is not null)
            References.Add(new DirectorReference { Name = name, To = to });
    }

    internal static void StepAll() => active.Run(static director => director.Step());

    /// <summary>
    /// Moves the timeline together with another one, which controls it until <see cref="StopFollowing"/>.
    /// </summary>
    internal void Follow(double to, TrackFrame frame)
    {
        isLed = true;
        State = DirectorState.Playing;
        to = Math.Clamp(to, 0, Duration);
        if (frame.IsEvaluation || to < time)
            Time = to;
        time = to;
        Show(frame);
    }

    /// <summary>Stops the timeline if another one controls it.</summary>
    internal void StopFollowing()
    {
        if (isLed)
            Stop();
    }

    protected override void OnEnable()
    {
        active.Add(this);
        if (StartsByItself)
            Play();
    }

    protected override void OnDisable()
    {
        active.Remove(this);
        Stop();
    }

    void Step()
    {
        if (isLed || State == DirectorState.Stopped)
            return;
        if (State == DirectorState.Paused || Clock == DirectorClock.Manual)
        {
            // A pose over that of an animator must be applied again in every frame.
            Show(new TrackFrame(isPreview, 0));
            return;
        }
        var delta = (Clock == DirectorClock.Unscaled ? Engine.Time.UnscaledDelta : Engine.Time.Delta) * Speed;
        // The frame in which the timeline starts shows its first moment.
        if (startedIn == Engine.Time.Frame)
            delta = 0;
        var duration = Duration;
        var isOver = time + delta >= duration;
        var rest = time + delta - duration;
        time = isOver ? duration : time + delta;
        Show(new TrackFrame(IsEvaluation: false, delta));
        if (!isOver || State != DirectorState.Playing || time != duration)
            return;
        if (AtEnd == DirectorEnd.Stop)
            Finish();
        else if (AtEnd == DirectorEnd.Loop && duration > 0)
        {
            foreach (var track in Asset!.Outputs)
                track.LeaveClips(all: true);
            Time = 0;
            time = rest % duration;
        }
    }

    void Show(TrackFrame frame)
    {
        if (Asset is not { } asset)
            return;
        var tracks = asset.Outputs;
        var isEnd = time >= asset.Duration;
        var endsBefore = ends;
        for (var i = 0; Has(i); i++)
        {
            if (!tracks[i].HasBegun)
                tracks[i].Start();
            tracks[i].FindTarget();
            tracks[i].Place(time, isEnd);
        }
        if (!frame.IsEvaluation)
        {
            for (var i = 0; Has(i); i++)
                tracks[i].LeaveClips();
            for (var i = 0; Has(i); i++)
                tracks[i].Pass(seen, isEnd ? time + Rounding : time);
            if (ends == endsBefore)
                seen = time;
        }
        for (var i = 0; Has(i); i++)
            Guard.Run(static call => call.Track.Prepare(call.Frame), (Track: tracks[i], Frame: frame));
        for (var i = 0; Has(i); i++)
            Guard.Run(static call => call.Track.Process(call.Frame), (Track: tracks[i], Frame: frame));

        // A clip or a marker may stop the timeline. Everything has been put back then, and no track may change it
        // again.
        bool Has(int track) => track < tracks.Count && ends == endsBefore;
    }

    void Finish()
    {
        State = DirectorState.Stopped;
        isLed = false;
        ends++;
        // In reverse, so that a value that two tracks have borrowed ends as the first one found it.
        for (var i = (asset?.Everything.Count ?? 0) - 1; i >= 0; i--)
            asset!.Everything[i].Finish();
        Guard.Raise(Stopped, this);
    }
}

public enum DirectorState { Stopped, Paused, Playing }

/// <summary>What happens at the end of a timeline: it stops, holds its last moment, or starts again.</summary>
public enum DirectorEnd { Stop, Hold, Loop }

/// <summary>The clock of a timeline.</summary>
public enum DirectorClock { Game, Unscaled, Manual }

/// <summary>A name in a timeline, and the node or component behind it.</summary>
[AuthoredRecord]
public sealed class DirectorReference
{
    [Authored] public string Name { get; set; } = "";
    [Authored] public IDestroyable To { get; set; } = null!;
}

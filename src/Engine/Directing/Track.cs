using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// One thing that a timeline does, with the clips that say when. A new kind needs a class for its clips and, unless they
/// act by themselves, one that mixes them:
/// <code>
/// public sealed class DarknessClip : TrackClip { [Authored] public float Darkness { get; set; } = 1; }
///
/// public sealed class DarknessTrack : Track&lt;DarknessClip, Stage&gt;
/// {
///     protected override void Attach(Stage stage) => Borrow(() => stage.Darkness, value => stage.Darkness = value);
///     protected override void Process(Stage stage, TrackFrame frame) => stage.Darkness = Clips.Sum(clip => clip.Weight * clip.Darkness);
/// }
/// </code>
/// A track lives as long as its director; what it keeps from frame to frame, it sets anew in <see cref="Begin"/>.
/// </summary>
[AuthoredRecord]
public abstract class Track
{
    readonly Stack<Action> borrowed = new();
    [Authored] readonly List<Track> tracks = [];
    [Authored] readonly List<TrackMarker> markers = [];
    DirectorAsset? asset;
    IDestroyable? found;

    [Authored] public string Name { get; set; } = "";

    /// <summary>Whether the track and all below it behave as if they had no clips.</summary>
    [Authored, DefaultValue(false)] public bool IsMuted { get; set; }

    /// <summary>
    /// The name of the object on which the track acts while none is bound; see <see cref="Director.Resolve"/>.
    /// </summary>
    [Authored] public string? On { get; set; }

    /// <summary>The object that the game has bound to the track.</summary>
    [Authored] public IDestroyable? Bound { get; set; }

    public Track? Parent { get; private set; }

    public Director? Director => asset?.Director;

    /// <summary>The tracks that this one groups.</summary>
    public IReadOnlyList<Track> Tracks => tracks;

    public IReadOnlyList<TrackMarker> Markers => markers;

    public virtual IReadOnlyList<TrackClip> Clips => [];

    /// <summary>Whether the timeline stands within any of its clips.</summary>
    public bool IsAnyActive
    {
        get
        {
            for (var i = 0; i < Clips.Count; i++)
                if (Clips[i].IsActive)
                    return true;
            return false;
        }
    }

    /// <summary>The type on which the track acts. If a node is bound, that is its component of this type.</summary>
    public virtual Type TargetType => typeof(Scenode);

    internal bool IsSilent => IsMuted || Parent is { IsSilent: true };

    internal bool HasBegun { get; private set; }

    public void Add(Track track)
    {
        tracks.Add(track);
        asset?.Forget();
    }

    public void Remove(Track track)
    {
        if (!tracks.Remove(track))
            return;
        track.Leave();
        asset?.Forget();
    }

    public void Add(TrackMarker marker) => markers.Add(marker);

    /// <summary>Called when the timeline begins, or when a track has been added to one that runs.</summary>
    protected internal virtual void Begin() { }

    /// <summary>Called in every frame before any track is processed.</summary>
    protected internal virtual void Prepare(TrackFrame frame) { }

    /// <summary>
    /// Applies the present moment. Tracks that mix their clips do it here; otherwise each active clip is processed by
    /// itself.
    /// </summary>
    protected internal virtual void Process(TrackFrame frame)
    {
        var clips = Clips;
        for (var i = 0; i < clips.Count; i++)
            if (clips[i].IsActive)
                clips[i].Process(frame);
    }

    /// <summary>Called when the timeline has ended, perhaps in the middle.</summary>
    protected internal virtual void End() { }

    /// <summary>
    /// Remembers a value that others use too. It is put back when the timeline ends in any way, or when the track gets
    /// another object.
    /// </summary>
    protected void Borrow<T>(Func<T> read, Action<T> write)
    {
        var before = read();
        borrowed.Push(() => write(before));
    }

    /// <summary>The object on which the track acts, as a type; see <see cref="Exposures.As"/>.</summary>
    internal object? FindTarget(Type type)
    {
        if (Bound is not null)
            return Bound.As(type);
        if (found is not { IsAlive: true } && On is not null)
            found = Director?.Resolve(On);
        return found.As(type);
    }

    /// <summary>Updates the object on which the track acts.</summary>
    internal virtual void FindTarget() { }

    private protected void GiveBack()
    {
        while (borrowed.TryPop(out var giveBack))
            Guard.Run(giveBack, this);
    }

    internal void Enlist(DirectorAsset owner, Track? parent, List<Track> all)
    {
        asset = owner;
        Parent = parent;
        all.Add(this);
        for (var i = 0; i < Clips.Count; i++)
            Clips[i].Track = this;
        foreach (var track in tracks)
            track.Enlist(owner, this, all);
    }

    internal void Start()
    {
        HasBegun = true;
        Guard.Run(static track => track.Begin(), this);
    }

    /// <summary>Updates the weight and time of every clip.</summary>
    internal void Place(double now, bool isEnd)
    {
        for (var i = 0; i < Clips.Count; i++)
            Clips[i].Place(now, isEnd);
    }

    internal void LeaveClips(bool all = false)
    {
        for (var i = 0; i < Clips.Count; i++)
            if (all || !Clips[i].IsActive)
                Leave(Clips[i]);
    }

    /// <summary>Enters the clips and raises the markers that playback has reached since the last frame.</summary>
    internal void Pass(double from, double to)
    {
        for (var i = 0; i < Clips.Count && HasBegun; i++)
        {
            var clip = Clips[i];
            // A long frame may skip a short clip; whatever waits for it must not wait forever.
            var isSkipped = !clip.IsActive && !IsSilent && clip.Start > from && clip.End <= to;
            if (clip.IsEntered || !clip.IsActive && !isSkipped)
                continue;
            clip.IsEntered = true;
            Guard.Run(static clip => clip.Enter(), clip);
            if (isSkipped)
                Leave(clip);
        }
        for (var i = 0; i < markers.Count && HasBegun; i++)
            if (!IsSilent && markers[i].Time > from && markers[i].Time <= to)
                Tell(markers[i]);
    }

    void Tell(TrackMarker marker)
    {
        var target = FindTarget(typeof(Scenode)) as Scenode;
        foreach (var node in new[] { Director!.Node, target }.Distinct())
            foreach (var receiver in node?.GetAll<IMarkerReceiver>().ToList() ?? [])
                Guard.Run(receiver.OnMarker, marker);
    }

    internal virtual void Finish()
    {
        if (!HasBegun)
            return;
        HasBegun = false;
        LeaveClips(all: true);
        Guard.Run(static track => track.End(), this);
        GiveBack();
        found = null;
    }

    private protected static void Leave(TrackClip clip)
    {
        if (!clip.IsEntered)
            return;
        clip.IsEntered = false;
        Guard.Run(static clip => clip.Exit(), clip);
    }

    internal void Leave()
    {
        Finish();
        foreach (var track in tracks)
            track.Leave();
        asset = null;
        Parent = null;
    }

    public override string ToString() => $"{Director}: track \"{Name}\"";
}

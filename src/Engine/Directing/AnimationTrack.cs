namespace Nerith.Engine;

/// <summary>
/// Animates a node and everything below it. It lies over what an animator there does; where its clips have less than
/// full weight, that shows through.
/// </summary>
public sealed class AnimationTrack : Track<AnimationTrackClip, Scenode>
{
    static readonly List<AnimationTrack> showing = [];
    PoseMixer? pose;

    protected internal override void Begin() => showing.Add(this);

    protected override void Attach(Scenode figure)
    {
        pose?.Release();
        pose = new PoseMixer(figure);
    }

    protected override void Process(Scenode figure, TrackFrame frame)
    {
        for (var i = 0; i < Clips.Count; i++)
            if (Clips[i] is { Weight: > 0 } clip && clip.Find(figure) is { } recording)
                pose!.Add(recording, recording.Moment(clip.Time), clip.Weight);
        pose!.EndLayer();
        pose.Show();
    }

    protected internal override void End()
    {
        pose?.Release();
        showing.Remove(this);
    }

    /// <summary>Undoes the poses of all tracks, so that animators find every value as they left it.</summary>
    internal static void TakeBack()
    {
        foreach (var track in showing)
            track.pose?.Release();
    }
}

/// <summary>
/// Plays an animation: one of the figure's own by name, one from the content by path, or the curves in this clip.
/// </summary>
public sealed class AnimationTrackClip : TrackClip
{
    AnimationClip? recording;

    [Authored] public string? Clip { get; set; }

    [Authored] public List<ClipChannel> Channels { get; set; } = [];

    internal AnimationClip? Find(Scenode figure)
    {
        if (Clip is null)
            return recording ??= new AnimationClip
            {
                Name = Name, Length = (float)(ClipIn + Duration * Speed), Channels = Channels
            };
        var animator = figure.Below<Animator>(inactive: true);
        if (animator?.ClipOf(Clip) is { } own)
            return own;
        var shared = Assets.Load<AnimationClip>(Clip);
        return shared is null ? null : animator?.Resolve(shared) ?? shared;
    }
}

using System.Diagnostics.CodeAnalysis;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Shows a skeleton in the interface, with its origin on the element's pivot. Animations play on numbered tracks; if
/// two have keys for the same value, the higher track wins.
/// </summary>
public sealed class SkeletalPicture : Graphic, IUpdate
{
    static readonly GraphicMesh mesh = new();

    readonly List<SkeletonTrack> tracks = [];
    SkeletonPose? pose;
    Matrix3x2[] bones = [];
    float unseen;

    /// <summary>The skeleton. A new one starts at rest.</summary>
    [Authored]
    public SkeletonData? Skeleton
    {
        get;
        set
        {
            field = value;
            Initialize();
        }
    }

    /// <summary>The animation that loops on track 0 from the start.</summary>
    [Authored] public string Plays { get; set; } = "";

    /// <summary>Seconds in which an animation fades over the one before it on its track.</summary>
    [Authored] public float DefaultMix { get; set; } = 0.2f;

    SkeletonData Data => Skeleton ?? throw new InvalidOperationException($"{this} has no skeleton.");

    /// <summary>Clears all tracks at once.</summary>
    public void Initialize()
    {
        tracks.Clear();
        pose = null;
        MarkChanged();
    }

    /// <summary>Starts an animation from its beginning. One that doesn't loop holds its last pose.</summary>
    /// <param name="mix">The seconds of the fade. Null takes <see cref="DefaultMix"/>, or 0 on an empty track.</param>
    public void Play(int track, string animation, bool loops, float? mix = null)
    {
        Track(track).Begin(Data[animation], loops, mix ?? (Track(track).IsEmpty ? 0 : DefaultMix));
        MarkChanged();
    }

    /// <summary>Fades out what plays on a track.</summary>
    public void Clear(int track, float mix = 0)
    {
        if (Playing(track) is null)
            return;
        Track(track).Begin(null, loops: false, mix);
        MarkChanged();
    }

    /// <summary>The name of the animation that was started last on a track; null once the track is cleared.</summary>
    public string? Playing(int track) => tracks.ElementAtOrDefault(track)?.Current?.Name;

    public float Duration(string animation) => Data[animation].Duration;

    /// <summary>The present place of a bone, relative to the pivot.</summary>
    public Vector2 PositionOf(int bone)
    {
        Pose();
        return Vector2.Transform(Data.Bones[bone].At, bones[bone]);
    }

    public void Update()
    {
        unseen += Time.Delta;
        if (RenderQuality.PrefersSpeed && !Time.IsStep)
            return;
        Advance(unseen);
        unseen = 0;
    }

    /// <summary>Advances all tracks.</summary>
    public void Advance(float seconds)
    {
        foreach (var track in tracks)
            if (track.Advance(seconds))
                MarkChanged();
    }

    protected override void OnCreate()
    {
        if (Plays != "")
            Play(0, Plays, loops: true);
    }

    protected internal override void Draw(SKCanvas canvas, SKRect area)
    {
        if (Skeleton is not { } skeleton)
            return;
        Pose();
        for (var i = 0; i < pose.Slots.Length; i++)
            if (pose.Slots[i] is { Picture: >= 0, Opacity: > 0 } shown)
            {
                mesh.Clear();
                skeleton.Slots[i].Build(mesh, bones, Color.WithAlpha(Color.A * MathF.Min(shown.Opacity, 1)));
                mesh.Draw(canvas, skeleton.Slots[i].Pictures[shown.Picture]);
            }
    }

    [MemberNotNull(nameof(pose))]
    void Pose()
    {
        if (pose is null)
        {
            pose = new(Data);
            bones = new Matrix3x2[Data.Bones.Count];
        }
        pose.Rest();
        foreach (var track in tracks)
            track.Apply(pose);
        pose.Place(bones);
    }

    SkeletonTrack Track(int index)
    {
        while (tracks.Count <= index)
            tracks.Add(new(Data));
        return tracks[index];
    }
}

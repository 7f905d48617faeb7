using Qel.Graphics.PostEffect.ShaderPackage;

namespace Qel.Graphics.PostEffect;

/// <summary>
/// Moves values of a pass. A new kind is a clip with a start and an end for each value, and a track with a line for each:
/// <code>
/// protected override void Attach(Posterize pass) => Mix(() => pass.Steps, v => pass.Steps = v, c => (c.StartSteps, c.EndSteps));
/// </code>
/// Clips add up by their weights. Between them nothing is written, and the last values stay.
/// </summary>
/// <param name="clipName">The name of all its clips.</param>
/// <param name="weighsEnd">Whether the end value is multiplied by the clip's weight once more.</param>
public abstract class PostEffectTrack<TClip, TPass>(string clipName, bool weighsEnd = false) : LastingTrack<TClip, TPass>
    where TClip : PostEffectClip where TPass : PackageBase
{
    readonly List<(Action<Vector4> Write, Func<TClip, (Vector4, Vector4)> Ends)> values = [];

    protected virtual string NameOf(TClip clip) => clipName;

    protected override void Begin()
    {
        base.Begin();
        foreach (var clip in Clips)
            clip.Name = NameOf(clip);
    }

    protected override void Process(TPass pass, TrackFrame frame)
    {
        if (TotalWeight == 0)
            return;
        foreach (var (write, ends) in values)
        {
            var sum = Vector4.Zero;
            for (var i = 0; i < Clips.Count; i++)
                if (Clips[i] is { Weight: > 0 } clip && ends(clip) is var (start, end))
                    sum += clip.Weight * Vector4.Lerp(start, weighsEnd ? end * clip.Weight : end,
                        clip.PostEffectAnime.ShareOf(clip));
            write(sum);
        }
    }

    protected void Mix(Func<float> read, Action<float> write, Func<TClip, (float Start, float End)> ends) =>
        Mix(read, write, ends, static value => new Vector4(value), static sum => sum.X);

    protected void Mix(Func<Vector2> read, Action<Vector2> write, Func<TClip, (Vector2 Start, Vector2 End)> ends) =>
        Mix(read, write, ends, static value => value.AsVector4(), static sum => sum.AsVector2());

    protected void Mix(Func<Color> read, Action<Color> write, Func<TClip, (Color Start, Color End)> ends) =>
        Mix(read, write, ends, static value => value.ToVector(), static sum => new Color(sum.X, sum.Y, sum.Z, sum.W));

    void Mix<T>(Func<T> read, Action<T> write, Func<TClip, (T Start, T End)> ends, Func<T, Vector4> widen,
        Func<Vector4, T> narrow)
    {
        Remember(read, write);
        // The value belongs to this pass, and is forgotten when the track lets go of it.
        Borrow(() => values.Count, count => values.RemoveRange(count, values.Count - count));
        values.Add((sum => write(narrow(sum)), clip => (widen(ends(clip).Start), widen(ends(clip).End))));
    }
}

/// <summary>A part of a timeline in which values of a pass go from a start to an end.</summary>
public abstract class PostEffectClip : TrackClip
{
    [Authored] public TimelineEasingAnimation PostEffectAnime { get; set; } = new();
}

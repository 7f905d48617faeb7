namespace Nerith.Engine;

/// <summary>
/// The ribbon that a blade draws, along the effect's <see cref="ParticleEffect.Sweep"/>. The picture's top lies at the tip
/// and its right end at the blade; a particle only lends its colours, so one that holds is all it takes.
/// </summary>
public sealed class Sweeps : Emitter
{
    /// <summary>How many seconds of the way are seen.</summary>
    [Authored] public float Span { get; set; } = 0.15f;

    /// <summary>Where the ribbon begins, from 0 at the blade's root to 1 at its tip.</summary>
    [Authored] public float Inner { get; set; }

    [Authored] public float Outer { get; set; } = 1;

    internal override void Build(Span<Particle> living, ReadOnlySpan<PictureCell> frames, EffectMesh mesh)
    {
        var way = mesh.Sweep;
        var first = 0;
        while (first < way.Count && way[first].Age > Span)
            first++;
        var length = 0f;
        for (var i = first + 1; i < way.Count; i++)
            length += Vector3.Distance(way[i - 1].Tip, way[i].Tip);
        foreach (ref readonly var particle in living)
        {
            if (length < 0.01f || !mesh.Begin(InkOf(particle), corners: (way.Count - first) * 2))
                continue;
            // The picture is spread by the way and not by the time, or it would bunch up where the blade is slow.
            var (cell, come) = (FrameOf(particle, frames), 0f);
            for (var i = first; i < way.Count; i++)
            {
                come += i == first ? 0 : Vector3.Distance(way[i - 1].Tip, way[i].Tip);
                mesh.Add(
                    Vector3.Lerp(way[i].Root, way[i].Tip, Inner), cell.At(come / length, 0),
                    Vector3.Lerp(way[i].Root, way[i].Tip, Outer), cell.At(come / length, 1));
            }
        }
    }
}

/// <summary>Where a blade was so many seconds ago.</summary>
public readonly record struct SweepEdge(Vector3 Root, Vector3 Tip, float Age);

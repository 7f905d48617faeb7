namespace Nerith.Engine;

/// <summary>
/// The ribbon that follows a blade, along the effect's <see cref="ParticleEffect.Sweep"/>. The picture's top lies at
/// the tip and its right end at the blade. A particle only provides the colours, so a single one that holds is enough.
/// </summary>
public sealed class Sweeps : Emitter
{
    /// <summary>The seconds of the blade's path that are visible.</summary>
    [Authored] public float Span { get; set; } = 0.15f;

    /// <summary>The inner edge of the ribbon, from 0 at the blade's root to 1 at its tip.</summary>
    [Authored] public float Inner { get; set; }

    [Authored] public float Outer { get; set; } = 1;

    internal override void Build(Span<Particle> living, ReadOnlySpan<PictureCell> frames, EffectMesh mesh)
    {
        var edges = mesh.Sweep;
        var first = 0;
        while (first < edges.Count && edges[first].Age > Span)
            first++;
        var length = 0f;
        for (var i = first + 1; i < edges.Count; i++)
            length += Vector3.Distance(edges[i - 1].Tip, edges[i].Tip);
        foreach (ref readonly var particle in living)
        {
            if (length < 0.01f || !mesh.Begin(InkOf(particle), corners: (edges.Count - first) * 2))
                continue;
            // The picture is spread by distance and not by time, or it would be squeezed where the blade is slow.
            var cell = FrameOf(particle, frames);
            var come = 0f;
            for (var i = first; i < edges.Count; i++)
            {
                come += i == first ? 0 : Vector3.Distance(edges[i - 1].Tip, edges[i].Tip);
                mesh.Add(
                    Vector3.Lerp(edges[i].Root, edges[i].Tip, Inner), cell.At(come / length, 0),
                    Vector3.Lerp(edges[i].Root, edges[i].Tip, Outer), cell.At(come / length, 1));
            }
        }
    }
}

/// <summary>The place of a blade some seconds ago.</summary>
public readonly record struct SweepEdge(Vector3 Root, Vector3 Tip, float Age);

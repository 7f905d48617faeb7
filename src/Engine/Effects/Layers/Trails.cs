namespace Nerith.Engine;

/// <summary>
/// Particles that are ribbons along the path that they have taken, as wide as their size. The picture's top is the
/// head.
/// </summary>
public sealed class Trails : Emitter
{
    const int Pieces = 14;

    /// <summary>The seconds of the path that are visible.</summary>
    [Authored] public float Span { get; set; } = 0.2f;

    internal override void Build(Span<Particle> living, ReadOnlySpan<PictureCell> frames, EffectMesh mesh)
    {
        Span<Vector3> path = stackalloc Vector3[Pieces + 1];
        foreach (ref readonly var particle in living)
        {
            var half = SizeOf(particle) / 2;
            if (particle.Age <= 0 || !mesh.Begin(InkOf(particle, PositionOf(particle), half, mesh), corners: path.Length * 2))
                continue;
            var cell = FrameOf(particle, frames);
            var seen = MathF.Min(Span, particle.Age);
            for (var i = 0; i <= Pieces; i++)
                path[i] = PositionOf(particle.Earlier(seen * i / Pieces));
            for (var i = 0; i <= Pieces; i++)
            {
                var side = Vector3.Cross(mesh.Eye.Out, path[Math.Max(i - 1, 0)] - path[Math.Min(i + 1, Pieces)]);
                side *= half / MathF.Max(side.Length(), 1e-6f);
                var up = 1 - (float)i / Pieces;
                mesh.Add(path[i] - side, cell.At(0, up), path[i] + side, cell.At(1, up));
            }
        }
    }
}

namespace Nerith.Engine;

/// <summary>
/// Particles that are ribbons bent around an axis: the arc of a blade, a shock wave, a pillar. The picture's
/// foot lies on the inner radius, its top on the outer one, and it runs along the arc from left to right.
/// </summary>
public sealed class Bands : Emitter
{
    /// <summary>In one row alone, the picture would kink where the band is much narrower inside than outside.</summary>
    const int Rows = 2;

    /// <summary>A radius as a share of the size.</summary>
    [Authored] public LifeRamp Inner { get; set; } = 0.5f;

    [Authored] public LifeRamp Outer { get; set; } = 1;

    /// <summary>How far the outer edge stands out of the face, as a share of the size.</summary>
    [Authored] public LifeRamp Height { get; set; } = 0;

    /// <summary>Where the arc begins, in degrees against the clock.</summary>
    [Authored] public LifeRamp From { get; set; } = 0;

    [Authored] public LifeRamp To { get; set; } = 360;

    /// <summary>How many straight pieces make the arc; 6 gives a facet.</summary>
    [Authored] public int Sides { get; set; } = 36;

    /// <summary>How often the picture stands along the arc.</summary>
    [Authored] public int Tiles { get; set; } = 1;

    internal override void Build(Span<Particle> living, ReadOnlySpan<PictureCell> frames, EffectMesh mesh)
    {
        var steps = Math.Max(1, Sides / Tiles);
        foreach (ref readonly var particle in living)
        {
            var (place, share, size) = (PlaceOf(particle), particle.Share, SizeOf(particle));
            var (basis, ink, cell) = (BasisOf(particle, place, mesh.Eye), InkOf(particle), FrameOf(particle, frames));
            var (from, to) = (From.At(share), To.At(share));
            for (var row = 0f; row < Rows; row++)
            {
                var (foot, top) = (row / Rows, (row + 1) / Rows);
                var (low, high) = (Profile(foot, share) * size, Profile(top, share) * size);
                for (var tile = 0; tile < Tiles && mesh.Begin(ink, corners: steps * 2 + 2); tile++)
                    for (var step = 0f; step <= steps; step++)
                    {
                        var along = step / steps;
                        var (sin, cos) = float.SinCosPi(float.Lerp(from, to, (tile + along) / Tiles) / 180);
                        var way = basis.Right * cos + basis.Up * sin;
                        mesh.Add(
                            place + way * low.X + basis.Out * low.Y, cell.At(along, foot),
                            place + way * high.X + basis.Out * high.Y, cell.At(along, top));
                    }
            }
        }
    }

    /// <summary>Radius and height at a share of the way from the inner to the outer edge.</summary>
    Vector2 Profile(float across, float share) => new(float.Lerp(Inner.At(share), Outer.At(share), across), Height.At(share) * across);
}

namespace Nerith.Engine;

/// <summary>
/// Particles that are ribbons around an axis, such as the arc of a blade, a shock wave or a pillar. The picture's foot
/// lies on the inner radius, its top on the outer one, and it runs along the arc from left to right.
/// </summary>
public sealed class Bands : Emitter
{
    /// <summary>
    /// The rows of a ribbon. With a single one, the picture would kink where the ribbon is much narrower inside than
    /// outside.
    /// </summary>
    const int Rows = 2;

    /// <summary>The inner radius as a share of the size; so is the outer one.</summary>
    [Authored] public LifeRamp Inner { get; set; } = 0.5f;

    [Authored] public LifeRamp Outer { get; set; } = 1;

    /// <summary>How far the outer edge rises above the face, as a share of the size.</summary>
    [Authored] public LifeRamp Height { get; set; } = 0;

    /// <summary>The start of the arc in degrees, counter-clockwise.</summary>
    [Authored] public LifeRamp From { get; set; } = 0;

    [Authored] public LifeRamp To { get; set; } = 360;

    /// <summary>The number of straight pieces between <see cref="From"/> and <see cref="To"/>; 6 make a full circle a hexagon.</summary>
    [Authored] public int Sides { get; set; } = 36;

    /// <summary>How many times the picture is repeated along the arc.</summary>
    [Authored] public int Tiles { get; set; } = 1;

    internal override void Build(Span<Particle> living, ReadOnlySpan<PictureCell> frames, EffectMesh mesh)
    {
        // Particles write no depth, so the far sides of all come before the near ones.
        foreach (ref readonly var particle in living)
            Build(particle, FrameOf(particle, frames), mesh, isNear: false);
        foreach (ref readonly var particle in living)
            Build(particle, FrameOf(particle, frames), mesh, isNear: true);
    }

    void Build(in Particle particle, PictureCell cell, EffectMesh mesh, bool isNear)
    {
        var position = PositionOf(particle);
        var share = particle.Share;
        var size = SizeOf(particle);
        var ink = InkOf(particle);
        var basis = BasisOf(particle, position, mesh.Eye);
        var from = From.At(share);
        var to = To.At(share);
        var inner = Inner.At(share) * size;
        var outer = Outer.At(share) * size;
        var lift = basis.Out * (Height.At(share) * size);
        var steps = Math.Max(1, Sides / Tiles);
        for (var piece = 0; piece < steps * Tiles; piece++)
        {
            var left = DirectionAt(piece);
            var right = DirectionAt(piece + 1);
            var step = (float)(piece % steps);
            if (Vector3.Dot(left + right, mesh.Eye.Out) > 0 != isNear || !mesh.Begin(ink, corners: Rows * 2 + 2))
                continue;
            for (var row = 0f; row <= Rows; row++)
            {
                var across = row / Rows;
                var middle = position + lift * across;
                var radius = float.Lerp(inner, outer, across);
                mesh.Add(
                    middle + left * radius, cell.At(step / steps, across),
                    middle + right * radius, cell.At((step + 1) / steps, across));
            }
        }

        Vector3 DirectionAt(int piece) => basis.Rolled(float.Lerp(from, to, (float)piece / (steps * Tiles))).Right;
    }
}

namespace Nerith.Engine;

/// <summary>Particles that are flat pictures.</summary>
public sealed class Sprites : Emitter
{
    /// <summary>The width as a factor of the size; the height is another.</summary>
    [Authored] public LifeRamp Width { get; set; } = 1;

    [Authored] public LifeRamp Height { get; set; } = 1;

    /// <summary>The point of the picture that lies at the particle's place, from 0 at its foot to 1 at its top.</summary>
    [Authored] public float Pivot { get; set; } = 0.5f;

    internal override void Build(Span<Particle> living, ReadOnlySpan<PictureCell> frames, EffectMesh mesh)
    {
        foreach (ref readonly var particle in living)
        {
            var position = PositionOf(particle);
            var basis = BasisOf(particle, position, mesh.Eye);
            var size = SizeOf(particle);
            var half = basis.Right * (size * Width.At(particle.Share) / 2);
            var up = basis.Up * (size * Height.At(particle.Share));
            var foot = position - up * Pivot;
            var ink = InkOf(particle, position, size / 2, mesh);
            if (Facing == Facing.Tumble)
                ink = ink.Shaded(0.75f + 0.25f * MathF.Abs(Vector3.Dot(basis.Out, mesh.Eye.Out)));
            // A picture that faces the camera stands for something round, which the ground must not cut off in a
            // straight line.
            if (Facing == Facing.Camera)
                ink = ink with { Front = ink.Front + size / 2 };
            var cell = FrameOf(particle, frames);
            if (!mesh.Begin(ink, corners: 4))
                continue;
            mesh.Add(foot - half, cell.At(0, 0), foot + half, cell.At(1, 0));
            mesh.Add(foot - half + up, cell.At(0, 1), foot + half + up, cell.At(1, 1));
        }
    }
}

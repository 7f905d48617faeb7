namespace Nerith.Engine;

/// <summary>
/// Particles that are six-sided crystals, as tall as their size. Shaded faces have the colour, lit ones lean towards
/// the core's; each shows the picture.
/// </summary>
public sealed class Crystals : Emitter
{
    const int Sides = 6;

    /// <summary>The radius and height of the foot, the shoulder and the tip.</summary>
    static readonly Vector2[] outline = [new(0.3f, 0), new(0.5f, 0.62f), new(0, 1)];

    /// <summary>The width as a factor of the size.</summary>
    [Authored] public LifeRamp Width { get; set; } = 0.4f;

    /// <summary>Whether the foot is pointed too, as on a crystal that flies.</summary>
    [Authored] public bool Loose { get; set; }

    internal override void Build(Span<Particle> living, ReadOnlySpan<PictureCell> frames, EffectMesh mesh)
    {
        // Particles write no depth, so the far ones come first.
        Span<float> nearness = stackalloc float[living.Length];
        for (var i = 0; i < living.Length; i++)
            nearness[i] = Vector3.Dot(PositionOf(living[i]), mesh.Eye.Out);
        nearness.Sort(living);
        foreach (ref readonly var particle in living)
            Build(particle, FrameOf(particle, frames), mesh);
    }

    void Build(in Particle particle, PictureCell cell, EffectMesh mesh)
    {
        var position = PositionOf(particle);
        var size = SizeOf(particle);
        var ink = InkOf(particle);
        var basis = BasisOf(particle, position, mesh.Eye);
        var width = size * Width.At(particle.Share);
        var twist = particle.Luck(Trait.Sway);
        var across = Vector3.Normalize(Vector3.Cross(basis.Right, basis.Up));
        var middle = position + basis.Up * (size / 2);
        var sun = Vector3.Normalize(mesh.Eye.Up - mesh.Eye.Right + mesh.Eye.Out * 0.6f);
        for (var row = 0; row < outline.Length - 1; row++)
            for (var side = 0; side < Sides; side++)
            {
                var a = Corner(row, side);
                var b = Corner(row, side + 1);
                var c = Corner(row + 1, side);
                var d = Corner(row + 1, side + 1);
                var normal = Vector3.Normalize(Vector3.Cross(d - a, c - b));
                normal *= float.CopySign(1, Vector3.Dot(normal, (a + d) / 2 - middle));
                var lit = Vector3.Dot(normal, sun);
                var shade = ink.Shaded(0.8f + 0.35f * MathF.Min(lit, 0.55f)).Heated(MathF.Max(0, lit - 0.3f));
                if (!(Vector3.Dot(normal, mesh.Eye.Out) > 0) || !mesh.Begin(shade, corners: 4))
                    continue;
                mesh.Add(a, cell.At(0, outline[row].Y), b, cell.At(1, outline[row].Y));
                mesh.Add(c, cell.At(0, outline[row + 1].Y), d, cell.At(1, outline[row + 1].Y));
            }

        Vector3 Corner(int row, int side)
        {
            var (sin, cos) = float.SinCosPi(2 * (side + twist) / Sides);
            var radius = row == 0 && Loose ? 0 : outline[row].X * width;
            return position + (basis.Right * cos + across * sin) * radius + basis.Up * (outline[row].Y * size);
        }
    }
}

using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>A cut gem in a metal frame, the mark that all heroines share.</summary>
sealed record Facet(float Angle, float Height, float Size) : Piece
{
    public Dye Gem { get; init; } = Dye.Accent;

    public override void Wear(Tailor tailor)
    {
        var angle = Angle * MathF.PI / 180;
        var position = tailor.Body.Torso(angle, Height, Lift);
        var outwards = position - tailor.Body.Torso(angle, Height, Lift - 0.01f);
        tailor.Set(Gem, Size, Facing(position, outwards with { Y = 0 }), tailor.Rig.Trunk(position));
    }

    /// <summary>A hexagon, flat edge up, whose middle is raised as a table; it looks along +z.</summary>
    public static Mesh Stone(float size, float depth)
    {
        var mesh = new Mesh();
        for (var ring = 0; ring < 3; ring++)
            for (var corner = 0; corner < 6; corner++)
            {
                var (sin, cos) = MathF.SinCos(corner * MathF.PI / 3);
                var radius = size * (ring == 2 ? 0.58f : 1);
                var height = ring switch { 0 => -0.2f, 1 => 0.15f * depth, _ => 0.55f * depth };
                mesh.Add(new(cos * radius, sin * radius, height * size), new(0.5f + cos * 0.4f, 0.5f - sin * 0.45f), 0.7f);
            }
        for (var corner = 0; corner < 6; corner++)
        {
            var next = (corner + 1) % 6;
            for (var ring = 0; ring < 12; ring += 6)
                mesh.Quad(ring + corner, ring + next, ring + 6 + next, ring + 6 + corner);
        }
        for (var corner = 1; corner < 5; corner++)
            mesh.Triangle(12, 12 + corner, 13 + corner);
        return mesh.Facet();
    }

    /// <summary>Takes +z to a direction and 0 to a place.</summary>
    public static Matrix4x4 Facing(Vector3 position, Vector3 direction)
    {
        var z = Vector3.Normalize(direction);
        var x = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, z));
        var y = Vector3.Cross(z, x);
        return new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, position.X, position.Y, position.Z, 1);
    }
}

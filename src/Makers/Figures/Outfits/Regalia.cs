using System.Numerics;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures.Outfits;

/// <summary>Wings of floating crystals behind the back, alternately long and short.</summary>
sealed record Wings(int Feathers, float Length) : Piece
{
    public override void Wear(Tailor tailor)
    {
        var chest = Influences.Of(tailor.Rig.Rig["SK_Spine02"]);
        for (var feather = 0; feather < 2 * Feathers - 1; feather++)
        {
            var isLong = feather % 2 == 0;
            var length = Length * (1 - 0.065f * feather) * (isLong ? 1 : 0.4f);
            var crystal = WeaponShapes.Crystal(new(0, 0, (isLong ? 0.12f : 0.09f) + length / 2), length * 0.055f, length, sides: 4)
                .Transform(Matrix4x4.CreateRotationX(feather * 0.17f - 0.75f) * Matrix4x4.CreateRotationY(1.9f)
                    * Matrix4x4.CreateTranslation(0.02f, 0.70f, -0.10f));
            foreach (var (side, _) in FigureRig.Sides)
                tailor.Rivet(Tailor.Mirror(crystal, side), isLong ? Cloth.Top : Cloth.Trim, chest);
        }
    }
}

/// <summary>A ring behind the head, with long and short rays.</summary>
sealed record Halo(float Radius) : Piece
{
    const int Rays = 24;

    public override void Wear(Tailor tailor)
    {
        var head = Influences.Of(tailor.Rig.Rig["SK_Head"]);
        // Rays are made along z, and then turned into the plane behind the figure.
        Matrix4x4 MatrixOf(int ray) => Matrix4x4.CreateRotationY(MathF.PI / 2) * Matrix4x4.CreateRotationZ(ray * MathF.Tau / Rays)
            * Matrix4x4.CreateTranslation(0, 0.925f, -0.10f);
        var ring = new Path3([.. Enumerable.Range(0, Rays + 1).Select(ray => Vector3.Transform(new(0, 0, Radius), MatrixOf(ray)))]);
        tailor.Rivet(Mesh.Tube(ring, new((0, 0.0032f)), 4, 36), Cloth.Trim, head);
        for (var ray = 0; ray < Rays; ray++)
        {
            var (length, dye) = ray % 2 == 0 ? (Radius * 0.42f, Cloth.Top) : (Radius * 0.2f, Cloth.Trim);
            tailor.Rivet(WeaponShapes.Crystal(new(0, 0, Radius + length * 0.55f), length * 0.11f, length, sides: 3)
                .Transform(MatrixOf(ray)), dye, head);
        }
    }
}

using System.Numerics;
using Nerith.Makers.Models;
using SkiaSharp;

namespace Nerith.Makers.Figures;

/// <summary>The soft dark patch below a figure where no light casts its shadow.</summary>
static class CircleShadow
{
    public const string Model = "Graphics/Prefabs/PCs/Common/Circle Shadow.glb";

    const float Radius = 0.36f, Opacity = 0.34f;

    static readonly SKColor Ink = new(0x24, 0x1C, 0x38);

    public static Model Build()
    {
        using var atlas = new Atlas(32, 32);
        // On a mixed surface, what is the width of the outline elsewhere is its opacity.
        var disc = Mesh.Sheet(20, 5, (u, v) => new Vector3(MathF.Sin(u * MathF.Tau), 0, MathF.Cos(u * MathF.Tau)) * v * Radius)
            .Change(vertex => vertex with { Normal = Vector3.UnitY,
                Outline = Opacity * Easing.Step(Radius, 0, vertex.Position.Length()) });
        var surface = new Surface("unlit", new Mesh().Append(disc, atlas.Fill(Ink))) { IsMixed = true, IsTwoSided = true };
        var model = new Model { Name = "Circle Shadow", Texture = atlas.Snapshot() };
        model.Shapes.Add(new("Disc", surface) { HasShadow = false });
        return model;
    }
}
